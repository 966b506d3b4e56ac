"""The simulated player of campaign.py: what he earns, what he buys with it, and how he gets on. The real game fights his
battles."""

import copy
import json
import os
import random
import re
import subprocess
import tempfile
from collections import Counter

import belongings
import economy
import sheetfile as sheet
import stages

GAME = os.environ.get('KORVANTH', os.path.join(sheet.DATA, '..', 'build', 'korvanth'))
WORK = int(os.environ.get('JOBS', 3))  # battles at the same time
MAPS = stages.MAPS
RARITY, FIVE = ('Normal', 'Magic', 'Epic', 'Rare', 'Legendary'), ('Fire', 'Metal', 'Wood', 'Earth', 'Water')

# ---- his days: two sittings with a bar and a half of energy between them, and what he is given; the realm takes some
BARS, ENERGY_COST, REALM_ENERGY = 1.5, (1, 1, 2, 2, 3), 5
MINUTES = {'dungeons': 4.8, 'realm': 3.1, 'maze': 6.5, 'gifts': 2.5}  # a day, once open; of the maze a floor
SLOT_FROM = (1, 16, 31, 61)  # stages from which he has so many heroes beside him
# he buys what adds most for its price, as measured in battles: what the bow's damage, a percent of wall and of a talent's
# stat count beside the heroes' damage
BOW_COUNTS, WALL_COUNTS = 0.6, 0.3
TALENT_COUNTS = {'DMG': 0.5, 'ATK_SP': 0.5, 'CRIT_MUL': 0.1, 'CRIT_CHANCE': 0.05, 'CD_SKILL': 0.25, 'MP_SKILL': 0.1}
MISER = 0.02  # a level of the card that brings more gold
STRONGER = 1.08  # after a loss he tries again once he is so much stronger, or the next day
GEMS_ON_HEROES, REFUND = 0.6, 0.7
GEAR_COUNTS = 0.3  # a star on all that his heroes wear makes them so much stronger
ORB_GOLD = 0.15  # of the gold that waits in the morning, for the castle's orbs: they help in the maze
PLENTY = 8  # a market's own coins for so many of an offer buy also what is less good
GEMS_KEPT = 300  # for the markets; what is more goes to heroes

# ---- battles
FOUND = {}  # levels of stages that are not yet in the sheets


def simulate(save, runs, seed, *what):
    """The real game fights with that player; one dictionary a battle."""
    with tempfile.NamedTemporaryFile('w', suffix='.json') as f:
        json.dump(save, f)
        f.flush()
        words = [GAME, 'simulate', '--runs', runs, '--seed', seed, '--save', f.name, *what]
        game = subprocess.run(list(map(str, words)), capture_output=True, text=True)
    head, *rows = [line.split() for line in game.stdout.splitlines()] or [[]]
    if len(rows) != runs or game.stderr:  # without its pictures it fights, too, but not the same battle
        raise SystemExit(f'{GAME} did not fight as it should: {what}\n{game.stderr}')
    return [{name: figure(text) for name, text in zip(head, row)} for row in rows]


def figure(text):
    return text == 'win' if text.isalpha() else number(text)


def number(text):
    return float(text.strip('%') or 0) / (100 if '%' in text else 1)


def battle(save, g, runs=1, seed=1, level=None):
    """Stage g (1 to 250)."""
    where = '--map', 'DB_Map_' + MAPS[(g - 1) // 50], '--stage', (g - 1) % 50 + 1
    return simulate(save, runs, seed, *where, *(('--level', level) if level else ()))


# ---- the sheets
def read_stage(row):
    def pairs(cell):
        return [part.strip('[]').split(';') for part in cell.split('|')]

    crowd = re.findall(r'\((\w+);(\w+)', ''.join(cell for time, cell in row.items() if time.isdigit()))
    gear = re.findall(r'\[Equipment;(\w+);(\d+)\]', row['EquipmentDrop'])
    return {
        'load': stages.loads(crowd),
        'element': row['Elemental'],
        'drops': [(tag, int(weight)) for tag, weight in pairs(row['MonsterDrop'])],
        'gear': [(item, int(weight) / 10000) for item, weight in gear],
        'elites': sum(kind[0] == 'E' for kind, _ in crowd),
        'bosses': sum(kind[0] == 'B' for kind, _ in crowd),
    }


def read_tiers(table):
    words = ('Symbol', 'Name', 'Material_Awaken')
    return [{k: v if k in words else number(v) for k, v in r.items()} for r in sheet.table(table)]


def read_costs(table):
    return {int(r['Level']): int(r['Cost']) for r in sheet.table(table)}


def read_hero(row):
    damage, speed = number(row['Damage']), number(row['Attack speed'])
    growth = [number(row['LevelUp_Damage_' + rarity]) for rarity in RARITY]
    return row['Elemental'], damage * speed, damage, speed, growth


def read_talents():
    """By element: (gold, what a level adds) of each, and the orbs that every tenth level costs."""
    talents, orbs, element = {}, {}, ''
    for r in sheet.table('DB_Heroes_Talent'):
        element = r['Elemental'] if r['Elemental'] != '^' else element
        if r['Cost_Orb'] not in ('', '^'):
            orbs[element] = r['Cost_Orb'].split(';')
        gain = abs(float(r['Stat_Per_Level'])) * TALENT_COUNTS.get(r['Stat_Key_Talent'], 0.1)
        talents.setdefault(element, []).append((int(r['Base_Gold']), gain))
    return talents, orbs


def load():
    global STAGES, BOW, WALL, BOW_COST, WALL_COST, HERO_COST, DUST, HEROES, TALENTS, ORBS, CASTLE_ORBS, POOLS, GIFTS
    economy.load()
    belongings.load()
    STAGES = [read_stage(r) for m in MAPS for r in sheet.table('DB_Map_' + m)]
    BOW, WALL = read_tiers('DB_Bow'), read_tiers('DB_Wall')
    BOW_COST, WALL_COST, HERO_COST = map(read_costs, ('DB_Bow_Cost', 'DB_Wall_Cost', 'DB_Heroes_Up_Cost'))
    awaken = {int(r['Level']): economy.lines(r['Materials']) for r in sheet.table('DB_Heroes_Awaken_Cost')}
    DUST = {level: cost['Spirit_Dust'] for level, cost in awaken.items()}
    HEROES = {r['Heroes']: read_hero(r) for r in sheet.table('DB_Heroes')}
    TALENTS, ORBS = read_talents()
    CASTLE_ORBS = {int(r['Level']): (int(r['GoldValue']), int(r['OrbValue'])) for r in sheet.table('DB_Wall_Elemental_Cost')}
    POOLS = {k: sheet.table('DB_Heroes_Summon', first=a, last=b) for k, a, b in (('normal', 0, 6), ('premium', 8, 14))}
    prizes = {int(r['Stage']): r['Reward'].strip('[]').split(';') for r in sheet.table('DB_Map_Reward')}
    GIFTS = {stage: prize for stage, prize in prizes.items() if prize[0] == 'Hero'}


# ---- the player
def shards(cell):
    """A price, with crystals as the shards that they are made of."""
    out = Counter()
    for tag, n in economy.lines(cell).items():
        out[tag + '_Shard' if tag.endswith('Crystal') else tag] += n * (100 if tag.endswith('Crystal') else 1)
    return out


class Player:
    def __init__(self, seed, climbs=False):
        self.rnd, self.day, self.half, self.energy = random.Random(seed), 1, 0, 20
        self.full = self.energy  # at the beginning of this half day
        self.bow, self.wall, self.talents = [1, 1], [1, 1], {}  # level and tier
        self.orbs = {part: dict.fromkeys(FIVE, 0) for part in ('bow', 'wall')}
        self.own, self.team = Counter({('Kai', 0): 1}), [['Kai', 0, 4]]  # copies by hero and rarity; name, rarity, level
        self.gear, self.cards = belongings.Gear(), belongings.Cards(self.rnd)
        self.bag, self.income, self.stage = Counter(Gold=1170), economy.Income(climbs), 0
        self.kills = self.elites = self.morning = 0
        self.today, self.log = [0, 0, 0, 0], []
        self.got, self.spent, self.minutes = {s: Counter() for s in economy.SOURCES}, {}, Counter()
        self.bought, self.lacks, self.stars = Counter(), set(), 0  # stars: on average
        self.pay = None  # what the last won stage brought

    @property
    def time(self):
        return self.day - 1 + self.half / 2 + (1 - min(1, self.energy / self.full)) / 2

    @property
    def map(self):
        return min(4, self.stage // 50)

    def gain(self, source, things):
        self.bag.update(things)
        self.got[source].update(things)
        for key in [k for k in self.bag if k.startswith('Equipment ')]:
            self.gear.add(key.split()[1], self.bag.pop(key))

    def use(self, what, things):
        self.bag.subtract(things)
        self.spent.setdefault(what, Counter()).update(things)

    def save(self, team=None):
        team = team or self.team
        strongest = sorted(range(len(team)), key=lambda i: -self.hero_power(*team[i]))
        stars = dict(zip(strongest, self.gear.worn([team[i][2] for i in strongest])))

        def slots(i):
            worn = enumerate(zip(belongings.SLOTS, stars[i]))
            return [{'Id': k, 'IsLocked': False, 'SlotType': k, 'ItemId': f'{s}_1_{n}' if n else ''} for k, (s, n) in worn]

        def part(name, level, tier):
            orbs = [{'Name': element, 'Level': n} for element, n in self.orbs[name].items()]
            return {'Level': level, 'Tier': tier, 'ElementalPrefs': orbs, 'Version': 1}

        def place(i):
            is_filled = i < len(team)
            return {
                'Id': i,
                'IsUnlock': is_filled,
                'HeroId': (i + 1) * is_filled,
                'HeroName': team[i][0] if is_filled else '',
            }

        heroes = [
            dict(Id=i + 1, Name=n, Elemental=HEROES[n][0], Level=level, RarityType=r, Equipments=slots(i))
            for i, (n, r, level) in enumerate(team)
        ]
        talents = [
            dict(ElementalName=e, ElementalSkillPrefs=[dict(Id=i, Level=n) for i, n in enumerate(levels)])
            for e, levels in self.talents.items()
        ]
        return {
            'SaveVersionPrefs': {'Version': 1},
            'BowPrefs': part('bow', *self.bow),
            'WallPrefs': part('wall', *self.wall),
            'HeroBagPrefs': {'TotalSlots': 40, 'HeroPrefs': heroes},
            'SelectHeroPrefs': {'SlotHeroPrefs': [place(i) for i in range(4)]},
            'HeroTalentPrefs': {'ElementalPrefs': talents},
            'ProphecyPrefs': self.cards.save(),
        }

    # ---- buying
    def bow_power(self, level, tier):
        r = BOW[tier]
        damage = (1 + r['Damage_Awaken']) * (BOW[0]['Damage'] + r['Damage'] * level)
        speed = (1 + r['Attack_Speed_Awaken']) * BOW[0]['Attack_Speed']
        return self.cards.share('bow') * BOW_COUNTS * damage * speed * r['Number_Of_Arrow'] ** 0.5

    def wall_power(self, level, tier):
        r = WALL[tier]
        return self.cards.share('wall') * (1 + r['Life_Awaken']) * (WALL[0]['Life'] + r['Life'] * level)

    def hero_power(self, name, rarity, level):
        element, _, damage, speed, growth = HEROES[name]
        learned = sum(n * t[1] for n, t in zip(self.talents.get(element, ()), TALENTS[element]))
        return (damage + growth[rarity] * level) * speed * (1 + learned) * (1 + GEAR_COUNTS * self.stars)

    def power(self):
        return self.bow_power(*self.bow) + sum(self.hero_power(*h) for h in self.team)

    def beginner(self, g):
        """The save of one who has only what the first steps through the castle and the prizes gave him."""
        p = Player(1)
        p.bow, p.wall, p.team = [1, 1], [1, 1], [['Kai', 0, 4]]
        if g >= 6:
            p.bow, p.wall, p.team = [5, 1], [4, 1], [['Fara', 1, 1]]
        if g >= 10:
            p.bow = [11, 2]
        return p.save()

    def options(self):
        """(gain for its price, price, what). Levels of bow and wall count together with the awakening that they lead to."""
        all_, out = self.power(), []
        for kind, part, cost, rows, power, counts in (
            ('bow', self.bow, BOW_COST, BOW, self.bow_power, 1 / all_),
            ('wall', self.wall, WALL_COST, WALL, self.wall_power, WALL_COUNTS / self.wall_power(*self.wall)),
        ):
            limit = (0, 10, 20, 40, 80, 140, 220, 320, 460, 640)[part[1]]
            awakens = part[0] >= limit
            if awakens and part[1] == 9:
                continue
            material = shards(rows[part[1] + 1]['Material_Awaken']) if part[1] < 9 else Counter()
            worth = lambda level, tier, gold: (power(level, tier) - power(*part)) * counts / (gold + 50)
            one = worth(part[0] + 1, part[1], cost[part[0]])
            if part[1] < 9 and all(self.bag[k] >= n for k, n in material.items() if k != 'Gold'):
                one = max(one, worth(limit + 1, part[1] + 1, material['Gold'] + sum(cost[n] for n in range(part[0], limit))))
            out.append((one, material if awakens else Counter(Gold=cost[part[0]]), kind, part, awakens))
        for h in self.team:
            if h[2] < 20 + 20 * h[1]:
                need = Counter(Gold=HERO_COST[h[2] + 1], Spirit_Dust=DUST[h[2] + 1] if h[2] % 10 == 0 else 0)
                gain = self.hero_power(h[0], h[1], h[2] + 1) - self.hero_power(*h)
                out.append((gain / all_ / (need['Gold'] + 50), need, 'hero', h, 0))
        for element in {HEROES[h[0]][0] for h in self.team} if self.stage > 16 else ():
            levels = self.talents.setdefault(element, [0] * 6)
            helped = sum(self.hero_power(*h) for h in self.team if HEROES[h[0]][0] == element)
            for i, (gold, gain) in enumerate(TALENTS[element][:6]):
                if levels[i] < 100:
                    need = Counter(Gold=gold + 200 * levels[i])
                    if levels[i] and levels[i] % 10 == 0:
                        need[ORBS[element][0]] = int(ORBS[element][levels[i] // 10])
                    out.append((gain * helped / all_ / (need['Gold'] + 50), need, 'talent', (element, i), 0))
        bow = self.bow_power(*self.bow) / all_

        def helps(card):
            if card['stat'] == 'GOLD_DROP':
                return MISER
            return card['each'] * card['worth'] * (bow if card['part'] == 'bow' else WALL_COUNTS)

        for gain, need, card in self.cards.offers(helps):
            out.append((gain / (need['Gold'] + 50), need, 'cards', card, 0))
        self.lacks = {k for o in out for k, n in o[1].items() if k != 'Gold' and self.bag[k] < n}
        return [o for o in out if not any(self.bag[k] < n for k, n in o[1].items() if k != 'Gold')]

    def buy(self):
        if self.stage < 4:
            return
        while options := self.options():
            _, need, kind, what, awakens = max(options, key=lambda o: o[0])
            if need['Gold'] > self.bag['Gold']:
                return
            self.use(kind, need)
            if kind == 'cards':
                self.cards.level[what] += 1
            elif kind == 'talent':
                self.talents[what[0]][what[1]] += 1
            elif kind == 'hero':
                what[2] += 1
            else:
                what[0] += 1
                what[1] += awakens

    def raise_orbs(self):
        """Those of the castle, with what the next talents leave over."""
        purse = self.bag['Gold'] * ORB_GOLD

        def next_talent(element):
            return max((int(ORBS[element][n // 10 + 1]) for n in self.talents.get(element, ()) if n < 90), default=0)

        left = {element: self.bag[f'{element}_Orb'] - next_talent(element) for element in FIVE}
        while steps := [
            (*CASTLE_ORBS[n + 1], part, e)
            for part, levels in self.orbs.items()
            for e, n in levels.items()
            if n < 200 and CASTLE_ORBS[n + 1][1] <= left[e]
        ]:
            gold, orbs, part, element = min(steps)
            if gold > purse:
                return
            purse -= gold
            left[element] -= orbs
            self.orbs[part][element] += 1
            self.use('orbs', {'Gold': gold, f'{element}_Orb': orbs})

    # ---- heroes
    def pull(self, kind):
        pool = POOLS[kind]
        row = self.rnd.choices(pool, [sum(int(r[q]) for q in RARITY) for r in pool])[0]
        self.own[row['Name'], self.rnd.choices(range(5), [int(row[q]) for q in RARITY])[0]] += 1
        self.income.got['pulls'] += 1

    def summon(self):
        for rarity in range(1, 5):
            for _ in range(int(self.bag.pop('Hero ' + RARITY[rarity], 0))):
                self.own[self.rnd.choice(list(HEROES)), rarity] += 1
            while self.bag['Fragment ' + RARITY[rarity]] >= 50:
                self.bag['Fragment ' + RARITY[rarity]] -= 50
                self.own[self.rnd.choice(list(HEROES)), rarity] += 1
        for kind, tag in (('normal', 'Normal_Summon_Scroll'), ('premium', 'Premium_Summon_Scroll')):
            while self.bag[tag] >= 1:
                self.use('summons', {tag: 1})
                self.pull(kind)
        while self.bag['Gem for heroes'] >= 200:
            self.bag['Gem for heroes'] -= 200
            self.use('summons', {'Gem': 200})
            self.pull('premium')
        for q, n, same in ((0, 4, 'name'), (1, 4, 'element'), (2, 3, 'name'), (3, 3, 'element')):  # fusion
            while True:
                groups = {}
                for (h, r), c in self.own.items():
                    if r == q and c > 0:
                        groups.setdefault(h if same == 'name' else HEROES[h][0], []).extend([h] * c)
                full = [v for v in groups.values() if len(v) >= n]
                if not full:
                    break
                chosen = sorted(full[0], key=lambda h: -self.own[h, q])[:n]
                self.own.subtract((h, q) for h in chosen)
                self.own[max(chosen, key=lambda h: HEROES[h][1]), q + 1] += 1
        self.choose()

    def choose(self):
        """The best of each name. Who goes leaves 70 % of his levels to the next one."""
        best = {}
        for (h, r), c in self.own.items():
            if c > 0:
                best[h] = max(best.get(h, 0), r)
        places = sum(self.stage + 1 >= first for first in SLOT_FROM)
        now = {h[0] for h in self.team}
        names = sorted(best, key=lambda h: (-best[h], h not in now, -HEROES[h][1]))[:places]
        free = sorted((h[2] for h in self.team if h[0] not in names), reverse=True)
        team = [[h[0], best[h[0]], h[2]] for h in self.team if h[0] in names]
        for name in names:
            if name not in now:
                level = max(1, int((free.pop(0) if free else 0) * REFUND**0.5))  # prices rise with the level
                team.append([name, best[name], min(level, 20 + 20 * best[name])])
        self.team = team

    # ---- time
    def pass_time(self, energy):
        while self.energy < energy:
            if self.half == 0:
                self.collect()
            self.half += 1
            if self.half == 2:
                self.log.append(self.diary_page())
                self.half, self.day = 0, self.day + 1
            self.energy += BARS / 2 * (20 + 10 * self.map + self.income.benefit('BonusEnergy'))
            self.full = self.energy
        self.energy -= energy

    def diary_page(self):
        return {
            'day': self.day,
            'stage': self.stage,
            'bow': tuple(self.bow),
            'wall': tuple(self.wall),
            'team': copy.deepcopy(self.team),
            'bag': Counter(self.bag),
            'got': copy.deepcopy(self.got),
            'spent': copy.deepcopy(self.spent),
            'minutes': Counter(self.minutes),
            'vip': self.income.vip,
            'gear': self.gear.worn([100] * len(self.team)),
            'cards': dict(self.cards.level),
        }

    def collect(self):
        gains = self.income.day(self.day, self.morning, self.stage, self.kills, self.elites, self.today)
        self.morning, self.today = self.stage, [0, 0, 0, 0]
        gems = self.bag['Gem']
        for source, things in gains.items():
            self.gain(source, things)
            times = self.income.floors(self.stage) if source == 'maze' else 1
            self.minutes[source] += MINUTES.get(source, 0) * times if things else 0
        self.gain('calendar', dict(Normal_Summon_Scroll=1, Premium_Summon_Scroll=0.5))  # the free pulls
        self.bag['Gem for heroes'] += (self.bag['Gem'] - gems) * GEMS_ON_HEROES
        self.open_boxes()
        self.summon()
        if self.stage >= economy.MAZE_FROM:
            self.raise_orbs()
        self.buy()
        self.trade()
        self.buy()
        if self.stage >= economy.REALM_FROM:
            self.energy -= economy.REALM_FIGHTS * REALM_ENERGY
        self.energy += self.bag.pop('Energy', 0)

    def open_boxes(self):
        for box, orbs in (('Normal_Elemental_Box', 3), ('Rare_Elemental_Box', 15), ('Legendary_Elemental_Box', 75)):
            for element in FIVE:
                self.bag[f'{element}_Orb'] += self.bag[box] * orbs / 5
            self.bag[box] = 0
        self.cards.open_boxes(self.bag)
        self.spent.setdefault('cards', Counter()).update(self.cards.improve(self.bag))
        self.stars = sum(map(sum, self.gear.worn([h[2] for h in self.team]))) / 4 / len(self.team)
        for metal in ('Platinum', 'Titanium'):  # he melts what he gets: it is counted in shards
            self.bag[metal + '_Crystal_Shard'] += 100 * self.bag.pop(metal + '_Crystal', 0)
        self.spent.setdefault('smithy', Counter()).update(self.gear.forge(self.bag, len(self.team), self.castle_needs()))

    def castle_needs(self):
        out = Counter()
        for part, rows in ((self.bow, BOW), (self.wall, WALL)):
            if part[1] < 9:
                out.update(shards(rows[part[1] + 1]['Material_Awaken']))
        return out

    def trade(self):
        """The markets: first what he lacks, then what is best for its price. Gold and gems buy only what he lacks; other
        coins wait for good things."""

        def purse(coin):
            return self.bag['Gem'] - self.bag['Gem for heroes'] if coin == 'Gem' else self.bag[coin]

        def lacking(offer):
            return bool(self.lacks & set(offer.goods))

        def good(offer):
            return economy.worth(offer.goods) / offer.price * (1 if lacking(offer) else 0.4)

        def wanted(offer, best, has_new_card):
            if offer.coin in ('Gem', 'Gold'):
                return lacking(offer)
            may_spend = offer.coin.endswith('_Coin') or offer.coin not in self.lacks
            if offer.coin.endswith('_Coin') and purse(offer.coin) > PLENTY * offer.price:
                return True
            return has_new_card or good(offer) >= best * 0.4 and may_spend

        best = {}
        for offer in sorted(economy.OFFERS, key=good, reverse=True):
            coin, key = offer.coin, (offer.id, self.day // offer.days)
            best.setdefault(coin, good(offer))
            if self.stage < offer.stage:
                continue
            cards = [int(k.split()[1]) for k in offer.goods if k.startswith('Prophecy_Card')]
            has_new_card = any(card not in self.cards.level for card in cards)
            while self.bought[key] < offer.often and purse(coin) >= offer.price and wanted(offer, best[coin], has_new_card):
                self.bought[key] += 1
                self.use('markets', {coin: offer.price})
                self.gain('markets', offer.goods)
                self.options()
        self.bag['Gem for heroes'] += max(0, purse('Gem') - GEMS_KEPT)
        self.open_boxes()

    # ---- the way
    def reward(self, g, r):
        s, kills = STAGES[g - 1], r['kills']
        whole, carried = sum(w for _, w in s['drops']), kills * s['load']
        got = Counter({tag: carried * w / whole for tag, w in s['drops'] if tag != 'Gold'})
        got.update({'Equipment ' + i: carried * chance for i, chance in s['gear']})
        got['Gold'] = r['gold'] * (1 + self.income.benefit('BonusAdventureGoldMultiplier'))
        pay = got, kills, s['elites'] * r['result'], s['bosses'] * r['result'], r['seconds'] / 60
        self.take(*pay)
        if r['result']:
            self.pay = pay

    def take(self, got, kills, elites, bosses, minutes):
        self.gain('battles', got)
        self.kills, self.elites = self.kills + kills, self.elites + elites
        self.today = [a + b for a, b in zip(self.today, (kills, elites, 1, bosses))]
        self.minutes['battles'] += minutes

    def repeat(self):
        """The last won stage again, for its gold."""
        self.pass_time(ENERGY_COST[min(4, max(0, self.stage - 1) // 50)])
        self.take(*self.pay)
        self.buy()

    def attempt(self, g):
        self.pass_time(ENERGY_COST[(g - 1) // 50])
        self.fought = self.save()
        r = battle(self.fought, g, seed=self.rnd.randrange(1, 10**6), level=FOUND.get(g))[0]
        self.reward(g, r)
        return r

    def win(self, g):
        self.stage = g
        if g == 4:
            self.bow[0], self.wall[0] = self.bow[0] + 3, self.wall[0] + 3  # free steps of the tutorial
        if g in GIFTS:
            self.own[GIFTS[g][2], RARITY.index(GIFTS[g][3])] += 1
        self.choose()
        self.buy()

    def advance(self, g):
        """Tries until he wins; after a loss he spends, else earns a little."""
        at, tries, first, night = self.time, 0, None, self.day
        while tries < 60:
            tries += 1
            r = self.attempt(g)
            first = first or r
            if r['result']:
                break
            power, today = self.power(), self.day
            self.buy()
            while g > 1 and self.power() < power * STRONGER and self.day == today:
                self.repeat()
        self.win(g)
        return {
            'g': g,
            'tries': tries,
            'first': first,
            'last': r,
            'day': self.time,
            'held': self.time - at,
            'nights': self.day - night,
            'player': self.fought,
            'bow': tuple(self.bow),
            'wall': tuple(self.wall),
            'team': copy.deepcopy(self.team),
        }
