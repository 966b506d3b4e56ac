/*
 * Names the parts of the tutorial as strings in two sets: Tag tells one step from another, and
 * Type holds the five kinds. Both sets are plain character arrays, so the compiler does not object
 * when a tag is passed where a type is wanted.
 */
#pragma once
// Written by `./play data keys` from DB_Tutorial.

namespace Game {
struct ScriptTutorial {
  // Every tag begins with "Notice" or "Go". Match the whole text, since some tags begin others:
  // "GoSummon" also begins "GoSummonX1".
  struct Tag {
    static constexpr char NoticeHp[] = "NoticeHp";
    static constexpr char NoticeMp[] = "NoticeMp";
    static constexpr char NoticeControl[] = "NoticeControl";
    static constexpr char NoticeStart[] = "NoticeStart";
    static constexpr char GoSkillFara[] = "GoSkillFara";
    static constexpr char GoHomeSummon[] = "GoHomeSummon";
    static constexpr char GoSummon[] = "GoSummon";
    static constexpr char GoSummonX1[] = "GoSummonX1";
    static constexpr char NoticeNewHero[] = "NoticeNewHero";
    static constexpr char GoBackSummon[] = "GoBackSummon";
    static constexpr char GoHero[] = "GoHero";
    static constexpr char GoUpgradeTabHero[] = "GoUpgradeTabHero";
    static constexpr char GoSlotHero[] = "GoSlotHero";
    // The first of three has no number; the next are GoUpgradeHero2 and GoUpgradeHero3. The bow
    // and the wall follow the same rule, so a tag built with "1" finds nothing.
    static constexpr char GoUpgradeHero[] = "GoUpgradeHero";
    static constexpr char GoUpgradeHero2[] = "GoUpgradeHero2";
    static constexpr char GoUpgradeHero3[] = "GoUpgradeHero3";
    static constexpr char GoBackHero[] = "GoBackHero";
    static constexpr char GoStage1[] = "GoStage1";
    // Belongs by name with GoStage1 but has no number, while GoStage4 is paired with GoStart4.
    static constexpr char GoStart[] = "GoStart";
    static constexpr char GoSkillKai[] = "GoSkillKai";
    static constexpr char NoticeBowUpgrade[] = "NoticeBowUpgrade";
    static constexpr char GoHomeCastle[] = "GoHomeCastle";
    static constexpr char GoCastle[] = "GoCastle";
    static constexpr char GoUpgradeTabBow[] = "GoUpgradeTabBow";
    static constexpr char GoUpgradeBow[] = "GoUpgradeBow";
    static constexpr char GoUpgradeBow2[] = "GoUpgradeBow2";
    static constexpr char GoUpgradeBow3[] = "GoUpgradeBow3";
    static constexpr char GoCloseTabBow[] = "GoCloseTabBow";
    static constexpr char GoUpgradeTabWall[] = "GoUpgradeTabWall";
    static constexpr char GoUpgradeWall[] = "GoUpgradeWall";
    static constexpr char GoUpgradeWall2[] = "GoUpgradeWall2";
    static constexpr char GoUpgradeWall3[] = "GoUpgradeWall3";
    static constexpr char GoCloseTabWall[] = "GoCloseTabWall";
    static constexpr char GoBackCastle[] = "GoBackCastle";
    static constexpr char GoStage4[] = "GoStage4";
    static constexpr char GoStart4[] = "GoStart4";
  };
  // Three of the five share the beginning "Pointer", so that word alone does not settle the kind.
  struct Type {
    static constexpr char Bubble[] = "Bubble";
    static constexpr char Talking[] = "Talking";
    static constexpr char PointerUp[] = "PointerUp";
    static constexpr char PointerClick[] = "PointerClick";
    static constexpr char PointerDrag[] = "PointerDrag";
  };
};
}
