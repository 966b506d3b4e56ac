"""Gear and prophecy cards of the player in campaign.py: what he finds, improves and takes into battle."""
from collections import Counter
import economy
import sheetfile as sheet

SLOTS = ('Weapon', 'Armor', 'Gloves', 'Ring')
HERO_LEVEL = (1, 15, 30, 50, 70)  # that a piece needs, by its stars
# what a stat of the bow or the wall counts beside plain damage or health; one element comes in a third of the fights
ONE_ARROW = 0.3
CARD_COUNTS = {
    'DMG': 0.9,
    'ATK_SP': 0.9,
    'CRIT_CHANCE': 0.05,
    'DMG_2_BOSS': 0.1,
    'HP': 1,
    'ARMOR': 1,
    'HP_REGEN': 0.005,  # of one a second
    'ID': 0.3,
    'DD': 0.6,
}


def load():
    global FORGE, CARDS, STEPS, STARS, BOX
    FORGE = {
        (r['ItemType'], int(r['ItemId'][-1])): economy.lines(r['Material'].split('],', 1)[1])
        for r in sheet.table('DB_Smithy')
    }
    CARDS, STEPS, STARS, group = {}, {}, {}, ''
    for r in sheet.table('DB_Prophecy'):
        stat = r['BaseStat'].strip('[]').split(';')[0]
        CARDS[int(r['Id'])] = dict(
            group=r['GroupId'],
            unlock=int(r['NumberUnlock']),
            stat=stat,
            each=float(r['BaseStatPerLevel']),
            most=int(r['MaxLevel']),
            worth=(
                ONE_ARROW
                if r['BaseStat'].startswith('[DMG') and 'null' in r['BaseStat']
                else CARD_COUNTS.get(stat, CARD_COUNTS.get(stat[:2], 0.05))
            ),
            part='bow' if int(r['Id']) in (0, 3, 4, 5, 6, 7, 13, 14, 15, 19) else 'wall',
        )
    for r in sheet.table('DB_Prophecy_Upgrade'):
        group = r['ProphecyGroupId'] if r['ProphecyGroupId'] != '^' else group
        for level in range(int(r['FromLevel']), int(r['ToLevel']) + 1):
            STEPS[group, level] = economy.lines(r['Cost'], ','), int(r['CostMultiplier']), int(r['Rate']) / 100
    for r in sheet.table('DB_Prophecy_Enhancement'):
        group = r['ProphecyGroupId'] if r['ProphecyGroupId'] != '^' else group
        cost = Counter({k.split(',')[0].strip('['): int(k.split(',')[1].strip(']')) for k in r['Cost'].split(';')})
        STARS[group, int(r['Star'])] = cost
    BOX = [(int(r['Id']), float(r['Rate'])) for r in sheet.table('DB_Roll_Prophecy_Box')]


class Gear:
    """Pieces by slot and stars; all sets count as one."""

    def __init__(self):
        self.own = {s: [0.0] * 6 for s in SLOTS}

    def add(self, name, n=1):
        self.own[name.split('_')[0]][int(name[-1])] += n

    def forge(self, bag, heroes, kept):
        """Three that nobody needs become a better one, when the price leaves what is kept for the castle."""
        spent = Counter()
        for slot, own in self.own.items():
            for star in range(1, 5):
                cost = FORGE[slot, star + 1]
                while (
                    own[star] >= 3 and sum(own[star:]) - 2 >= heroes and all(bag[k] - kept[k] >= n for k, n in cost.items())
                ):
                    own[star] -= 3
                    own[star + 1] += 1
                    bag.subtract(cost)
                    spent.update(cost)
        return spent

    def worn(self, levels):
        """For heroes of these levels, the first choosing first: the stars of each slot, 0 for none."""
        out = [[0] * 4 for _ in levels]
        for i, slot in enumerate(SLOTS):
            left = list(map(int, self.own[slot]))
            for hero, level in zip(out, levels):
                hero[i] = next((s for s in range(5, 0, -1) if left[s] and level >= HERO_LEVEL[s - 1]), 0)
                left[hero[i]] -= 1
        return out


class Cards:
    def __init__(self, rnd):
        self.rnd, self.copies, self.level, self.stars = rnd, Counter(), {}, Counter()

    def open_boxes(self, bag):
        ids, rates = zip(*BOX)
        for _ in range(int(bag['Prophecy_Box'])):
            for card in self.rnd.choices(ids, rates, k=self.rnd.choices((1, 2, 3), (30, 50, 20))[0]):
                if card == 1000:
                    bag['Blessing_Tear'] += 1
                else:
                    self.copies[card] += 1
        bag['Prophecy_Box'] %= 1
        for key in [k for k in bag if k.startswith('Prophecy_Card ')]:
            self.copies[int(key.split()[1])] += int(bag.pop(key))

    def improve(self, bag):
        """Unlocks what he can, and gives stars."""
        spent = Counter()
        for card, row in CARDS.items():
            if card not in self.level and self.copies[card] >= row['unlock']:
                self.copies[card] -= row['unlock']
                self.level[card] = 1
            while card in self.level and self.stars[card] < 10:
                cost = Counter(STARS[row['group'], self.stars[card] + 1])
                copies = cost.pop('Prophecy_Card', 0)
                if self.copies[card] < copies or any(bag[k] < n for k, n in cost.items()):
                    break
                self.copies[card] -= copies
                self.stars[card] += 1
                bag.subtract(cost)
                spent.update(cost)
        return spent

    def offers(self, gain_of):
        """(gain, price, card) of each next level; a step that can fail costs as often as it takes."""
        for card, level in self.level.items():
            row = CARDS[card]
            if level < row['most']:
                cost, more, rate = STEPS[row['group'], level + 1]
                yield gain_of(row), Counter({k: (n + more * level * (k == 'Gold')) / rate for k, n in cost.items()}), card

    def share(self, part):
        """How much stronger they make the bow or the wall."""
        return 1 + sum(
            CARDS[c]['each'] * (n + 1) * CARDS[c]['worth']
            for c, n in self.level.items()
            if CARDS[c]['part'] == part and CARDS[c]['stat'] != 'GOLD_DROP'
        )

    def save(self):
        return dict(
            Version=1,
            CardsPrefs=[
                dict(Id=c, Number=0, Unlocked=True, Level=n, BonusLevel=self.stars[c]) for c, n in self.level.items()
            ],
        )
