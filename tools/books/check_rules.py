"""What has to fit together between the sheets, and which rows the code asks for by name. Rules of a single sheet stand where
it is read (game/tables); `./play data check` runs both. Run: python3 check_rules.py"""

import json
import os
import re
import sys

from sheetfile import ROOT, read, table

FAULTS = []


def rule(sheet, holds, message):
    """The message says what is wrong, and what would be right."""
    if not holds:
        FAULTS.append(f'{sheet}: {message}')


# ---- Rows that the code knows by name, so that a new one does nothing until code counts, opens or shows it.
ROMAN = ('i', 'ii', 'iii', 'iv', 'v')
KNOWN = {
    'DB_Daily_Quest.Id': '''
        Monster_Killed Boss_Killed Elite_Killed Shop_Buyed Stage_Completed Hero_Level_Up Hero_Summon Video_Watched
        Dungeon_Gold_Completed Dungeon_Material_Completed Tournament_Joined''',
    'DB_Battle_Pass_Daily_Quest.Tag': '''
        Clear_Stage Complete_Dark_Rift Kill_Monster Kill_Boss Complete_Primitive_Maze Lucky_Wheel Daily_Login
        Upgrade_Hero''',
    'DB_Battle_Pass_Weekly_Quest.Tag': '''
        Summon_Hero Fusion_Hero Complete_Gold_Dungeon Complete_Material_Dungeon Complete_Fragment_Dungeon
        Sell_Prophecy_Card Upgrade_Prophecy_Card Buy_Night_Vendor''',
    'DB_Event_Summon_Quest.Tag': '''
        Kill_Monster Complete_Gold_Dungeon Complete_Material_Dungeon Summon_Hero Complete_Daily_Quest Buy_Item_BlackMarket
        Complete_All_Quest''',
    'DB_Prophecy.Id': ' '.join(map(str, range(21))),
    'DB_Feature_Unlock.FeatureId': ' '.join(
        ['bow_elemental wall_elemental talent smithy blackmarket tournament auto']
        + [f'{mode}_dungeon_{n}' for mode in ('gold', 'material', 'fragment') for n in ROMAN]
    ),
    'DB_Achievement.Category': '''
        Bow_Up Wall_Up Forest_Of_Death Tomb_Of_The_King Fear_Of_The_Sea Lava_Cave The_Dark_Labyrinth Monster Elite
        Phantom_Hunter Shiva Artina Lava_King Tree_Of_Life Summon_Heroes Hero_Collection Master_Collection Fusion_Heroes
        Big_Bag Deep_Pocket Be_Stronger''',
}
# The tutorial goes through its steps in this order.
TUTORIAL = '''
    NoticeHp NoticeMp NoticeControl NoticeStart GoSkillFara GoHomeSummon GoSummon GoSummonX1 NoticeNewHero GoBackSummon
    GoHero GoUpgradeTabHero GoSlotHero GoUpgradeHero GoUpgradeHero2 GoUpgradeHero3 GoBackHero GoStage1 GoStart GoSkillKai
    NoticeBowUpgrade GoHomeCastle GoCastle GoUpgradeTabBow GoUpgradeBow GoUpgradeBow2 GoUpgradeBow3 GoCloseTabBow
    GoUpgradeTabWall GoUpgradeWall GoUpgradeWall2 GoUpgradeWall3 GoCloseTabWall GoBackCastle GoStage4 GoStart4'''


def names():
    for place, known in KNOWN.items():
        sheet, column = place.split('.')
        there, known = {r[column] for r in table(sheet)} - {'^'}, set(known.split())
        for name in sorted(known - there):
            rule(sheet, False, f'{column} "{name}" is missing, and the code asks for it')
        for name in sorted(there - known):
            rule(
                sheet, False, f'{column} "{name}" is known to no code: use one that is, or teach the game, then name it here'
            )
    steps, known = [r['Tag'] for r in table('DB_Tutorial')], TUTORIAL.split()
    first = next((f'{there} in place of {step}' for there, step in zip(steps, known) if there != step), len(steps))
    rule('DB_Tutorial', steps == known, f'its steps are not those that the tutorial takes, in their order: {first}')
    tiers = {}
    for r in table('DB_Achievement'):
        name, tier = r['Id'].rsplit('_', 1)
        tiers[name] = tiers.get(name, 0) + 1
        rule('DB_Achievement', int(tier) == tiers[name], f'{r["Id"]} is not the next step of {name}: they are _1, _2 ...')
    great = {(r['ArtifactType'], r['Rarity']) for r in table('DB_Artifact', 'tournament')}
    for artifact in ('BookOfDreams', 'MaidenIsKiss'):
        rule('DB_Artifact', (artifact, 'Rare') in great, f'{artifact} has no Rare one, and the code has its effect')


# ---- Stages and modes.
def stages():
    opens = {r['FeatureId']: int(r['StageLevelUnlock']) for r in table('DB_Feature_Unlock')}
    for feature, stage in opens.items():
        with_its_stage = feature in ('talent', 'bow_elemental', 'wall_elemental')
        rule(
            'DB_Feature_Unlock',
            with_its_stage or stage % 50 != 1,
            (
                f'{feature} opens at {stage}, the first stage of a map; it comes with the stage before, which must be of the'
                ' same map'
            ),
        )
    for orbs in ('bow_elemental', 'wall_elemental'):
        is_useful = opens[orbs] >= opens['tournament']
        rule('DB_Feature_Unlock', is_useful, f'{orbs} opens before the maze: its orbs help nowhere else, and cost gold')
    for mode in ('Gold', 'Material', 'Fragment'):
        sheet = f'DB_Dungeon_{mode}_Mode'
        for r in table(sheet):
            feature, stage = r['FeatureId'], int(r['StageUnlock'])
            rule(sheet, opens[feature] == stage, f'{feature} opens at {stage}, but in DB_Feature_Unlock at {opens[feature]}')
    numbers = dict.fromkeys(('Normal', 'Hard', 'Expert', 'Master', 'Hell'), range(1, 51))
    for name, wanted in {**numbers, 'Gold': range(5), 'Tutorial': range(1)}.items():
        rows = table('DB_Map_' + name)
        rule(
            'DB_Map_' + name,
            [int(r['Stage']) for r in rows] == list(wanted),
            f'its stages must be {wanted[0]} to {wanted[-1]}, in this order',
        )
        rule('DB_Map_' + name, len(rows[0]) <= 26, 'it is wider than 26 columns, and the last ones are not read')
    for r in table('DB_Map_Tutorial'):
        elites = re.findall(r'\(E\d+;(\w+)', ' '.join(r.values()))
        rule('DB_Map_Tutorial', set(elites) <= {'1', '2'}, 'more than two elites come at once, which no beginner survives')


def realm_and_maze():
    for n in ('01', '02', '03'):
        for r in table('DB_Map_ValanRealm_' + n):
            drops = r['MonsterDrop'] == '[Gold;1]|[Valan_Coin;1]'
            rule(
                'DB_Map_ValanRealm_' + n,
                drops,
                f'stage {r["Stage"]} must drop [Gold;1]|[Valan_Coin;1]: amounts come by level',
            )
    coins, gold = ([r['Stage'] for r in table(f'DB_Valan_{kind}_Rate')] for kind in ('Coin', 'Gold'))
    rule('DB_Valan_Coin_Rate', coins == gold, 'its column Stage differs from that of DB_Valan_Gold_Rate')
    formations, name = {}, None
    for row in read('DB_Monster_Group')[1:]:
        name = name if row[0] == '^' else row[0]
        formations.setdefault(name, set()).update(int(cell) for cell in row[1:] if cell)
    kinds = {int(r['typeGroup']) for r in table('DB_Monsters_SpecialEvent_ValanRealm')}
    for r in table('DB_Map_SpecialEvent_ValanRealm'):
        formation = r['1'].split(';')[1].strip(')')
        missing = formations.get(formation, set()) - {0} - kinds
        rule(
            'DB_Map_SpecialEvent_ValanRealm',
            not missing,
            f'{formation} has places of kind {missing}, but no monster is of it',
        )
    for r in table('DB_Map_Boss', 'tournament'):
        bosses = sum(cell.count('(B;1)') for cell in r.values())
        rule('DB_Map_Boss', bosses == 1, f'row {r["Stage"]} has {bosses} times (B;1), not once')


# ---- The castle.
def castle():
    for sheet in ('DB_Bow', 'DB_Wall'):
        for r in table(sheet):
            shards = [int(n) for n in re.findall(r'_Shard;(\d+)', r['Material_Awaken'])]
            rule(sheet, all(n < 100 for n in shards), f'tier {r["Tier"]}: who makes a crystal of 100 shards can never pay it')


# ---- Heroes.
def heroes():
    for sheet, pool, first in (
        ('DB_Heroes_Summon', 'usual', 0),
        ('DB_Heroes_Summon', 'royal', 8),
        ('DB_Event_Summon', 'event', 0),
    ):
        rows = table(sheet, first=first, last=first + 6)
        for rarity in ('Magic', 'Epic'):
            chance = sum(float(r[rarity]) for r in rows)
            rule(sheet, chance > 0, f'the {pool} summons have no {rarity} hero, which every tenth one promises')
    with open(f'{ROOT}/hand/hero/extract/DB_Heroes_Extract.json') as f:
        yields = set(json.load(f)['db_extract'])
    rarities = {'Normal', 'Magic', 'Epic', 'Rare', 'Legendary'}
    rule('DB_Heroes_Extract', yields == rarities, 'it must tell what a hero of each of the five rarities yields')


def cards():
    for r in table('DB_Prophecy'):
        share = r['BaseStat'].startswith('[HP_REGEN') and ';mul;' in r['BaseStat']
        rule('DB_Prophecy', not share, f'{r["Prophecy"]} gives a share of what the wall mends by itself, which never grows')


# ---- Quests and the shop.
def quests():
    points = {r['Id']: int(r['Point']) for r in table('DB_Daily_Quest')}
    free = sum(n for quest, n in points.items() if quest not in ('Video_Watched', 'Shop_Buyed', 'Tournament_Joined'))
    last = int(table('DB_Daily_Quest_Bonus')[-1]['Point'])
    rule(
        'DB_Daily_Quest',
        free >= last,
        f'the last chest asks for {last} points, but without videos, purchases and the maze there are only {free}',
    )


def numbered(name, *numbers):
    return [f'{name} {n}' for n in numbers]


STORE = 'game/shop/iap_controller.cpp'
with open(os.path.join(os.path.dirname(__file__), '../..', STORE)) as f:
    sold = re.findall('"(.+?)"', re.search(r' products\[\] = {.+?\n};', f.read(), re.S)[0])
PRODUCTS = {name for name in sold if not name.startswith('Rova Pack')}  # those are of another sheet
# Those that the code finds by their number.
BY_ID = {
    9: 'Stater Package',
    21: 'Gem Gift Package',
    22: 'Battle Pass Pack 1',
    23: 'Battle Pass Pack 2',
    24: 'Special Ticket Pack 1',
    25: 'Special Ticket Pack 2',
    26: 'Summon Special Pack',
    29: 'Summon Special Pack 1499',
    30: 'Summon Special Pack 2999',
    41: 'Gem Gift Pack 10',
    42: 'Gem Gift Pack 11',
    55: 'Super Sale Pack',
    56: 'Primitive Rova Hero',
}
FREE = ('Castle Gift Package 0', 'Heroes Gift Package 0', 'Elemental Gift Package 0')


def shop():
    packs = {r['Name']: r for r in table('DB_Shop', last=8)}
    by_id = {int(r['Id']): name for name, r in packs.items()}
    for name in sorted(PRODUCTS - set(packs)):
        rule('DB_Shop', False, f'"{name}" is missing, and {STORE} sells it')
    for name in sorted(set(packs) - PRODUCTS):
        rule('DB_Shop', False, f'"{name}" is sold by nobody: {STORE} must know its name')
    rule(
        'DB_Shop',
        len({r['Package'] for r in packs.values()}) == len(packs),
        'two packs have one Package: a store needs a name for each',
    )
    for i, name in BY_ID.items():
        rule('DB_Shop', by_id.get(i) == name, f'row {i} is "{by_id.get(i)}", and the code takes it for "{name}"')
    for name in ('Gem Gift Package', 'Gem Gift Pack 10', 'Gem Gift Pack 11'):
        first = packs[name]['Items'].split('|')[:2]
        daily = len(first) == 2 and all(line.startswith('[Gem;') for line in first)
        rule('DB_Shop', daily, f'{name} must begin with two lines of gems: those at once, and those of each day')
    for name, r in packs.items():
        items = r['Items']
        if re.match(r'(Gold|Bow|Castle|Element) Gift Pack \d$|Gem Gift Package|Summon Special', name):
            plain = not re.search('Hero;|Fragment;|Equipment;', items)
            rule('DB_Shop', plain, f'{name} can give no heroes, fragments or gear: only plain amounts arrive')
        if re.match(r'(Gold|Bow|Castle) Gift Pack \d$', name):
            rule('DB_Shop', items.count('|') >= 2, f'{name} needs three lines, one for each of its cells')
        rule(
            'DB_Shop',
            (r['Price'] == '$0') == (name in FREE),
            f'{name} costs {r["Price"]}: exactly the packs with a 0 are free',
        )
        if items != '0' and 'Pack ' in name and not re.match('(Gold|Gem) Pack|Special Ticket', name):
            points = f'[Vip_Point;{r["VipPoint"]}]'
            rule('DB_Shop', points in items, f'{name} promises VIP points that no line gives: add {points} to its Items')
    tiers = [r['Name'] for r in table('DB_Rova_Preorder')][1:]
    rule('DB_Rova_Preorder', tiers == numbered('Rova Pack Tier', 2, 3, 4, 5), 'its packs must be Rova Pack Tier 2 to 5')


def currencies():
    """None is dead: each stands in at least two sheets, one that gives it and one that takes it."""
    tags = [r['Tag'] for r in table('DB_Currency')]
    any_tag = re.compile('|'.join(sorted(tags, key=len, reverse=True)))
    sheets = {tag: set() for tag in tags}
    for book in ('game', 'tournament'):
        for file in os.listdir(f'{ROOT}/{book}'):
            with open(f'{ROOT}/{book}/{file}', encoding='utf-8') as f:
                for tag in any_tag.findall(f.read()):
                    sheets[tag].add(file)
    for tag, files in sheets.items():
        alive = len(files) > 1 or tag == 'Artifact_Card' or tag.endswith('_Orb')  # these come and go by code
        rule('DB_Currency', alive, f'{tag} stands in no other sheet: nothing gives it, or nothing takes it')


if __name__ == '__main__':
    for check in (names, stages, realm_and_maze, castle, heroes, cards, quests, shop, currencies):
        check()
    print(*FAULTS or ['all rules hold'], sep='\n')
    sys.exit(bool(FAULTS))
