"""What the game relies on beyond single cells (those are checked by `./play data check`): which rows must be there, in which order,
and what has to fit together. Run: python3 check_rules.py"""
import json, os, re, sys
from sheet_blocks import ROOT, read, table, col
BAD = []
def bad(where, what): BAD.append(f'{where}: {what}')
CURRENCY = 'Gold Gem Energy Platinum_Crystal Titanium_Crystal Platinum_Crystal_Shard Titanium_Crystal_Shard Spirit_Dust Normal_Summon_Scroll Premium_Summon_Scroll Hero Lucky_Wheel_Ticket Normal_Elemental_Box Rare_Elemental_Box Legendary_Elemental_Box Fire_Orb Metal_Orb Wood_Orb Earth_Orb Water_Orb Vip_Point Fragment Equipment Special_Ticket Ancient_Coin Valan_Coin Chaos_Orb Memory_Fragment Blessing_Tear Prophecy_Box Prophecy_Card Artifact_Card'.split()
RARITY = 'Normal Magic Epic Rare Legendary'.split(); SLOTS = 'Weapon Armor Gloves Ring'.split(); ELEMENTS = 'Fire Metal Wood Earth Water'.split()
ARTIFACT = 'Leafsong Bloodrage Carnyx ChaosCube Cinderbolt DarkCore CrystalTear Deathrattle EarthenTalisman EbonyGlobe EffigyOfThePanther EmeraldQuill EtherealVeil GoldenBelt BookOfDreams MaidenIsKiss MoltenOrb NexusOfInsanity PaleMoon PhylacteryOfShadows RavenIsShadow RazorClaw BloodGem FinalBreath HeartOfEarth'.split()

def ids(sheet, c, want, **k):
    got = [r[c] for r in table(sheet, **k)]
    if got != [str(w) for w in want]: bad(sheet, f'{c} is {got}')
def rules():
    G = table; num = lambda R, c: [float(r[c]) for r in R]
    rising = lambda sheet, c, **k: num(G(sheet, **k), c) == sorted(set(num(G(sheet, **k), c))) or bad(sheet, f'{c} does not rise')
    ids('DB_Currency', 'Tag', CURRENCY)
    for s, n in dict(DB_Prophecy=21, DB_Battle_Pass=50, DB_Daily_Login=28, DB_Novice_Gift=28, DB_Black_Market=12, DB_VIP=10, DB_Free_Rewards=4, DB_Daily_Quest_Bonus=5, DB_Event_Summon_Bonus=3, DB_Event_Summon_Cost=2, DB_Event_Summon_Quest=7, DB_Rova_Preorder=5, DB_Tutorial=36, DB_Smithy=64, DB_Shop_Admob=8).items(): ids(s, 'Id', range(n))
    ids('DB_Lucky_Wheel', 'Slot', range(8)); ids('DB_Ads_Free_Gift', 'Id', range(1, 6)); ids('DB_Shop', 'Id', range(1, 6), first=col('L'), last=col('Q')+1); ids('DB_Prophecy_Bonus', 'ProphecyId', range(21)); ids('DB_Roll_Prophecy_Box', 'Id', [*range(21), 1000])
    for s in ('DB_Gacha_Silver', 'DB_Gacha_Golden'):
        for a, b in ((0, 4), (8, 12)): ids(s, 'Id', range(len(G(s, first=a, last=b))), first=a, last=b)
    ids('DB_Daily_Quest', 'Id', 'Monster_Killed Boss_Killed Elite_Killed Shop_Buyed Stage_Completed Hero_Level_Up Hero_Summon Video_Watched Dungeon_Gold_Completed Dungeon_Material_Completed Tournament_Joined'.split())
    ids('DB_Battle_Pass_Daily_Quest', 'Tag', 'Clear_Stage Complete_Dark_Rift Kill_Monster Kill_Boss Complete_Primitive_Maze Lucky_Wheel Daily_Login Upgrade_Hero'.split())
    ids('DB_Battle_Pass_Weekly_Quest', 'Tag', 'Summon_Hero Fusion_Hero Complete_Gold_Dungeon Complete_Material_Dungeon Complete_Fragment_Dungeon Sell_Prophecy_Card Upgrade_Prophecy_Card Buy_Night_Vendor'.split())
    ids('DB_Event_Summon_Quest', 'Tag', 'Kill_Monster Complete_Gold_Dungeon Complete_Material_Dungeon Summon_Hero Complete_Daily_Quest Buy_Item_BlackMarket Complete_All_Quest'.split())
    ids('DB_Feature_Unlock', 'FeatureId', 'gold_dungeon_i material_dungeon_i bow_elemental wall_elemental talent gold_dungeon_ii material_dungeon_ii smithy gold_dungeon_iii material_dungeon_iii blackmarket gold_dungeon_iv material_dungeon_iv gold_dungeon_v material_dungeon_v fragment_dungeon_i fragment_dungeon_ii fragment_dungeon_iii fragment_dungeon_iv fragment_dungeon_v tournament auto'.split())
    ids('DB_Tutorial', 'Tag', 'NoticeHp NoticeMp NoticeControl NoticeStart GoSkillFara GoHomeSummon GoSummon GoSummonX1 NoticeNewHero GoBackSummon GoHero GoUpgradeTabHero GoSlotHero GoUpgradeHero GoUpgradeHero2 GoUpgradeHero3 GoBackHero GoStage1 GoStart GoSkillKai NoticeBowUpgrade GoHomeCastle GoCastle GoUpgradeTabBow GoUpgradeBow GoUpgradeBow2 GoUpgradeBow3 GoCloseTabBow GoUpgradeTabWall GoUpgradeWall GoUpgradeWall2 GoUpgradeWall3 GoCloseTabWall GoBackCastle GoStage4 GoStart4'.split())
    A = 'Bow_Up bow_level_up 4,Wall_Up wall_level_up 4,Forest_Of_Death forest_of_death 5,Tomb_Of_The_King tomb_of_the_king 5,Fear_Of_The_Sea fear_of_the_sea 5,Lava_Cave lava_cave 5,The_Dark_Labyrinth the_dark_labyrinth 5,Monster slayer 5,Elite elite 5,Phantom_Hunter phantom_huner 5,Shiva shiva 5,Artina artina 5,Lava_King lava_king 5,Tree_Of_Life tree_of_life 5,Summon_Heroes summon_heroes 5,Hero_Collection hero_collection 3,Master_Collection master_collection 3,Fusion_Heroes fusion_heroes 5,Big_Bag big_bag 5,Deep_Pocket deep_pocket 5,Be_Stronger be_stronger 6'
    A = [a.split() for a in A.split(',')]; ids('DB_Achievement', 'Id', [f'{s}_{i}' for _, s, n in A for i in range(1, int(n)+1)]); ids('DB_Achievement', 'Category', [c if i == 0 else '^' for c, _, n in A for i in range(int(n))])
    for r in G('DB_Feature_Unlock'):
        n = int(r['StageLevelUnlock'])
        if not 1 <= n <= 250 or (n-1) % 50 == 0 and r['FeatureId'] not in ('talent', 'bow_elemental', 'wall_elemental'): bad('DB_Feature_Unlock', f"{r['FeatureId']} at {n}")
    for s, c in (('DB_Battle_Pass', 'ExpRequire'), ('DB_Star_Reward', 'Star'), ('DB_Shop_Admob', 'StageUnlocked'), ('DB_Daily_Quest_Bonus', 'Point'), ('DB_VIP', 'VipPoint'), ('DB_Event_Summon_Bonus', 'Amount'), ('DB_Valan_Gold_Rate', 'Stage')): rising(s, c)
    rising('DB_RankReward', 'maxRank', book='tournament')
    stars = num(G('DB_Star_Reward'), 'Star'); spans = {b-a for a, b in zip([0]+stars[2::3], stars[2::3])}
    if len(stars) % 3 or stars[-1] > 750 or len(spans) > 1: bad('DB_Star_Reward', 'groups of three with equal spans up to 750')
    if [int(r['Stage']) for r in G('DB_Map_Reward')] != list(range(5, 251, 5)): bad('DB_Map_Reward', 'every fifth stage')
    if G('DB_Shop_Admob')[0]['StageUnlocked'] != '1': bad('DB_Shop_Admob', 'row 0 opens at stage 1')
    if sum(num(G('DB_Daily_Quest'), 'Point')) < num(G('DB_Daily_Quest_Bonus'), 'Point')[-1]: bad('DB_Daily_Quest', 'last chest out of reach')
    points = {r['Id']: int(r['Point']) for r in G('DB_Daily_Quest')}
    if sum(points.values())-points['Video_Watched']-points['Shop_Buyed']-points['Tournament_Joined'] < num(G('DB_Daily_Quest_Bonus'), 'Point')[-1]: bad('DB_Daily_Quest', 'last chest needs videos, purchases or the tournament')
    if len(G('DB_Free_Rewards')[1]['Reward'].split('|')) < 5: bad('DB_Free_Rewards', 'row 1 has fewer than five lines')
    S = {r['Name']: r for r in G('DB_Shop', last=8)}; product = lambda i: next(n for n, r in S.items() if r['Id'] == str(i)); lines = lambda i: S[product(i)]['Items'].split('|')
    names = [*[f'Gold Pack {i}' for i in range(1, 6)], *[f'Gem Pack {i}' for i in range(1, 7)], 'Stater Package', 'Battle Pass Pack 1', 'Battle Pass Pack 2', *[f'{k} Gift Pack {i}' for k in ('Gold', 'Bow', 'Castle') for i in (1, 2, 3)], 'Element Gift Pack 1', 'Element Gift Pack 2', 'Gem Gift Package', 'Summon Special Pack', 'Summon Special Pack 1499', 'Summon Special Pack 2999', 'Special Ticket Pack 1', 'Special Ticket Pack 2',
             *[f'Castle Gift Pack {i}' for i in (10, 11, 20, 21, 30, 31)], *[f'Castle Gift Package {i}' for i in range(4)], *[f'Heroes Gift Pack {i}' for i in (10, 11, 20, 21)], *[f'{k} Gift Package {i}' for k in ('Heroes', 'Elemental') for i in range(3)], 'Gem Gift Pack 10', 'Gem Gift Pack 11', *[f'Primitive Gift Pack {i}{j}' for i in range(1, 7) for j in (0, 1)], 'Super Sale Pack', 'Primitive Rova Hero']
    if sorted(names) != sorted(S) or len({r['Package'] for r in S.values()}) != 67: bad('DB_Shop', f'product names {set(names) ^ set(S)}')
    for i, n in {9: 'Stater Package', 21: 'Gem Gift Package', 22: 'Battle Pass Pack 1', 23: 'Battle Pass Pack 2', 24: 'Special Ticket Pack 1', 25: 'Special Ticket Pack 2', 26: 'Summon Special Pack', 29: 'Summon Special Pack 1499', 30: 'Summon Special Pack 2999', 41: 'Gem Gift Pack 10', 42: 'Gem Gift Pack 11', 55: 'Super Sale Pack', 56: 'Primitive Rova Hero'}.items():
        if product(i) != n: bad('DB_Shop', f'id {i} is {product(i)}')
    for i in (21, 41, 42):
        if len(lines(i)) < 2 or not all(l.startswith('[Gem;') for l in lines(i)[:2]): bad('DB_Shop', f'{product(i)}: gems at once and each day')
    for n, r in S.items():
        copies = re.match(r'(Gold|Bow|Castle|Element) Gift Pack \d$|Gem Gift Package|Summon Special', n)
        if copies and re.search('Hero;|Fragment;|Equipment;', r['Items']): bad('DB_Shop', f'{n}: only plain lines survive its grant')
        if re.match(r'(Gold|Bow|Castle) Gift Pack \d$', n) and len(r['Items'].split('|')) < 3: bad('DB_Shop', f'{n}: three cells')
        if (r['Price'] == '$0') != (n in ('Castle Gift Package 0', 'Heroes Gift Package 0', 'Elemental Gift Package 0')): bad('DB_Shop', f'{n}: price {r["Price"]}')
        if r['Items'] != '0' and 'Pack ' in n and not re.match('(Gold|Gem) Pack|Special Ticket', n) and f"[Vip_Point;{r['VipPoint']}]" not in r['Items']: bad('DB_Shop', f'{n}: its VIP points are credited by no line')
    if [r['Name'] for r in G('DB_Rova_Preorder')][1:] != [f'Rova Pack Tier {i}' for i in range(2, 6)]: bad('DB_Rova_Preorder', 'product names')
    P = {r['Id']: r for r in G('DB_Prophecy')}
    for sheet, lo, hi, need in (('DB_Prophecy_Upgrade', 'FromLevel', 'ToLevel', lambda g: max(int(p['MaxLevel']) for p in P.values() if p['GroupId'] == g)), ('DB_Prophecy_Enhancement', 'Star', 'Star', lambda g: 10)):
        have = {}; g = None
        for r in G(sheet): g = g if r['ProphecyGroupId'] == '^' else r['ProphecyGroupId']; have.setdefault(g, set()).update(range(int(r[lo]), int(r[hi])+1))
        for g in {p['GroupId'] for p in P.values()}:
            if not set(range(2 if 'Up' in sheet else 1, need(g)+1)) <= have.get(g, set()): bad(sheet, f'group {g} has gaps')
    for sheet, block in (('DB_Heroes_Summon', (0, 6)), ('DB_Heroes_Summon', (8, 14)), ('DB_Event_Summon', (0, 6))):
        if not sum(num(G(sheet, first=block[0], last=block[1]), 'Magic')) or not sum(num(G(sheet, first=block[0], last=block[1]), 'Epic')): bad(sheet, 'needs Magic and Epic heroes')
    for s in G('DB_Smithy'):
        if s['Material'].count('Equipment;') != 1 or len(s['Material'].split(',')) != 2: bad('DB_Smithy', f"{s['Id']}: one piece line and one currency")
    for m in ('01', '02', '03'):
        for r in G('DB_Map_ValanRealm_'+m):
            if r['MonsterDrop'] != '[Gold;1]|[Valan_Coin;1]': bad('DB_Map_ValanRealm_'+m, 'names gold and Valan coins once')
    ids('DB_Monster_ValanRealm', 'id', range(len(G('DB_Monster_ValanRealm'))))
    for i, r in enumerate(G('DB_Valan_RollReward')):
        if int(float(r['RollValue']) % 8) != i: bad('DB_Valan_RollReward', f'row {i} stops in another cell')
    if [r['Stage'] for r in G('DB_Valan_Coin_Rate')] != [r['Stage'] for r in G('DB_Valan_Gold_Rate')]: bad('DB_Valan_Coin_Rate', 'bands differ from gold')
    cells_of = {}; g = None
    for r in read('DB_Monster_Group')[1:]: g = g if r[0] == '^' else r[0]; cells_of.setdefault(g, set()).update(int(c) for c in r[1:] if c)
    groups = {r['typeGroup'] for r in G('DB_Monsters_SpecialEvent_ValanRealm')}
    for r in G('DB_Map_SpecialEvent_ValanRealm'):
        f = r['1'].split(';')[1].strip(')')
        if f not in cells_of or not {str(c) for c in cells_of[f]-{0}} <= groups: bad('DB_Map_SpecialEvent_ValanRealm', f'formation {f}')
    X = table('DB_ItemTournamentShop', 'tournament')
    for f in ('FragmentA', 'FragmentB', 'FragmentC'):
        if sum(f in r['Item'] for r in X) > sum(bool(r[f]) for r in X): bad('DB_ItemTournamentShop', f'{f} has too few heroes')
    T = table('DB_Artifact', 'tournament'); have = {(r['ArtifactType'], r['Rarity']) for r in T}
    if {t for t, _ in have} != set(ARTIFACT) or not {('BookOfDreams', 'Rare'), ('MaidenIsKiss', 'Rare')} <= have: bad('DB_Artifact', 'types missing')
    if sum(bool(r['Floor']) for r in table('DB_TournamentHeroTemple', 'tournament')) != 7: bad('DB_TournamentHeroTemple', 'seven floors')
    for r in table('DB_Map_Boss', 'tournament'):
        if sum(c.count('(B;1)') for c in r.values()) != 1: bad('DB_Map_Boss', f"row {r['Stage']}: one boss")
    if set(json.load(open(f'{ROOT}/hand/hero/extract/DB_Heroes_Extract.json'))['db_extract']) != set(RARITY): bad('DB_Heroes_Extract', 'five rarities')
    live = {}                                                   # no dead currency: where it comes from, where it goes
    for book in ('game', 'tournament'):
        for file in os.listdir(f'{ROOT}/{book}'):
            for x in re.findall('|'.join(sorted(CURRENCY, key=len, reverse=True)), open(f'{ROOT}/{book}/{file}', encoding='utf-8').read()): live.setdefault(x, set()).add(file)
    if lost := [c for c in CURRENCY if len(live.get(c, ())) < 2 and c != 'Artifact_Card' and not c.endswith('_Orb')]: bad('economy', f'currency without a source {lost}')

def battles():
    G = table
    for part in ('Bow', 'Wall'):
        ids(f'DB_{part}', 'Tier', range(10)); ids(f'DB_{part}_Cost', 'Level', range(1, 641)); ids(f'DB_{part}_Elemental_Cost', 'Level', range(1, 201)); ids(f'DB_{part}_Elemental', 'Elemental', ELEMENTS)
    ids('DB_Heroes_Up_Cost', 'Level', range(2, 101)); ids('DB_Heroes_Awaken_Cost', 'Level', range(11, 92, 10)); ids('DB_Resonance', 'Id', range(8)); ids('DB_Equipment', 'Type', SLOTS)
    if any(not r['Materials'].split('|')[1].startswith('[Spirit_Dust;') for r in G('DB_Heroes_Awaken_Cost')): bad('DB_Heroes_Awaken_Cost', 'the second material is spirit dust')
    for sheet, column, many in (('DB_Heroes_Skill', 'SkillId', 3), ('DB_Heroes_Talent', 'Id', 8)): ids(sheet, column, list(range(many))*(len(G(sheet))//many))
    if len(G('DB_Heroes')) != 22 or len(G('DB_Heroes_Skill')) != 66 or len(G('DB_Heroes_Talent')) != 48: bad('DB_Heroes', '22 heroes with 3 skills, 6 elements with 8 talents')
    for s in {r['SetId'] for r in G('DB_Items')}:
        for slot in SLOTS:
            if sum(r['SetId'] == s and r['Type'] == slot for r in G('DB_Items')) != 5: bad('DB_Items', f'set {s} {slot}: not five pieces')
    opens = {r['FeatureId']: r['StageLevelUnlock'] for r in G('DB_Feature_Unlock')}
    for mode in ('Gold', 'Material', 'Fragment'):
        ids(f'DB_Dungeon_{mode}_Mode', 'Id', range(5))
        for r in G(f'DB_Dungeon_{mode}_Mode'):
            if opens.get(r['FeatureId']) != r['StageUnlock']: bad(f'DB_Dungeon_{mode}_Mode', f"{r['FeatureId']} opens at another stage")
    for name in ('Normal', 'Hard', 'Expert', 'Master', 'Hell', 'Gold', 'Tutorial'):
        sheet = 'DB_Map_'+name; R = G(sheet)
        ids(sheet, 'Stage', {'Gold': range(5), 'Tutorial': [0]}.get(name, range(1, 51)))
        if len(R[0]) > 26: bad(sheet, 'wider than 26 columns')
        for r in R:
            tags = [[p.strip('[]').split(';')[0] for p in r[c].split('|')] for c in ('MonsterDrop', 'EliteDrop', 'BossDrop')]
            if len(set(tags[0])) != len(tags[0]) or not {*tags[1], *tags[2]} <= set(tags[0]): bad(sheet, f"stage {r['Stage']}: a drop twice, or one of elites and bosses that monsters lack")
            waves = [p.strip('()').split(';') for h, t in r.items() if h.isdigit() and t for p in t.split(',')]
            if not waves or any(w[1].isdigit() and not 0 < int(w[1]) <= 6 for w in waves): bad(sheet, f"stage {r['Stage']}: no monsters, or more at once than lanes")
            if name == 'Tutorial' and any(w[0][0] == 'E' and w[1] not in '12' for w in waves): bad(sheet, 'at most two elites at once')

if __name__ == '__main__':
    rules(); battles()
    print(*BAD[:60] or ['all rules hold'], sep='\n'); sys.exit(bool(BAD))
