"""All effects, in one table: CLIPS. render() plays one."""
from instruments import *


# ---------------------------------------------------------------- the table of effects
# name: (loudness dB, room, wet, takes, layers). A layer is (time, dB, sound, pan): every sound is first brought to
# the same loudness, so the dB say what is heard in front. takes > 1 writes further versions name_1, name_2, ...
# Times: heroes' effects come 0.55 s after a cast that starts the sound, at once where the event starts it.
CLIPS = {
    # --- buttons, messages
    'button_click': (-25, 'box', .12, 4, lambda: [
        (0, 0, wood(760, d=.07)), (.004, -3, bar(hz('G5'), .16)), (.034, -4, bar(hz('C6'), .2, .6))]),
    'start_click': (-19, 'room', .22, 1, lambda: [
        (0, -4, wood(620)), (0, -3, skin(150, .3, .7, .2)), (.02, 0, run('C4 G4 C5 E5 G5', .035, string, d=1.1)),
        (.05, -9, air(.55, 900, 3800, 6000, peak=.6)), (.2, -8, run('C6+G6', .05, bar, kind='celesta', d=.9))]),
    'game_start': (-17, 'hall', .25, 1, lambda: [
        (0, -8, scatter(.42, 12, lambda u: snare(.4 + .5 * u) * (.3 + .7 * u), .8, .2)), (.45, -2, skin(98, .7, 1, .5)),
        (0, -4, horn(hz('G4'), .18, .7)), (.22, -4, horn(hz('G4'), .12, .7)), (.45, 0, chord('C4 G4 C5', horn, .95, v=.95)),
        (.45, -9, plate(1.4, 1.2, 700)), (.45, -7, chord('C4 E4 G4', string, 1.3))]),
    'notice': (-22, 'room', .2, 1, lambda: [
        (0, 0, bar(hz('G5'), .5, .6)), (.1, -1, bar(hz('E5'), .7, .6)), (0, -9, string(hz('C4'), .7, .5)),
        (0, -14, air(.2, 1500, 3500))]),
    'reward_notice': (-18, 'room', .28, 1, lambda: [
        (0, -1, run('C5 E5 G5 C6', .07, string, d=1.)), (.05, -4, run('E6 G6 C7 E7', .075, bar, kind='celesta', d=1.2)),
        (.28, -6, chord('C4 G4 E5', string, 1.4)),
        (.2, -13, scatter(.7, 16, lambda u: glass(R.choice([2093, 2637, 3136, 4186]), .25), 1.3)), (.0, -8, skin(170, .2, .5, .15))]),
    'ui_item_get': (-21, 'room', .2, 4, lambda: [
        (0, -7, air(.16, 900, 2600, peak=.7)), (.05, -3, wood(520, d=.09)), (.06, 0, string(hz('G4'), .6)),
        (.12, -2, bar(hz('C6'), .5, .6, 'kalimba')), (.12, -9, bar(hz('G6'), .5, .5, 'celesta'))]),
    'ui_lvup': (-17, 'room', .28, 1, lambda: [
        (0, -2, run('C4 E4 G4 C5 E5 G5', .045, string, d=1.)), (.27, 0, chord('C4 G4 C5 E5', horn, .55, v=.75)),
        (.27, -6, skin(130, .4, .8, .25)), (.3, -6, run('C6 G6 C7', .06, bar, kind='celesta', d=1.2)),
        (0, -11, air(.35, 700, 4200, peak=.9, up=3))]),
    'ui_awaken': (-16, 'hall', .32, 1, lambda: [
        (0, -6, back(plate(.9, .8, 600))), (0, -5, chord('A3 E4 A4 C5', strings, .8, attack=.5)),
        (.1, -9, air(.8, 400, 1500, 5000, peak=.95, up=3, turns=2)), (.85, -2, skin(105, .8, 1, .5)),
        (.85, 0, chord('C4 G4 C5 E5', strings, 1.3, v=.9, attack=.05)), (.85, -4, chord('C5 E5 G5', choir, 1.3, attack=.1)),
        (.87, -3, run('C5 G5 C6 E6 G6 C7', .06, bar, kind='bell', d=1.5)), (.85, -10, plate(1.8, 1.5, 900))]),
    'ui_summon_hero_normal': (-17, 'hall', .28, 1, lambda: [
        (0, -5, air(.75, 350, 900, 3200, peak=.92, up=2.5, turns=2.5)), (0, -6, run('A3 C4 E4 A4 C5 E5 A5', .09, string, .9, d=1.)),
        (.66, -2, skin(115, .5, .9, .35)), (.68, 0, chord('F4 A4 C5', string, 1.5)),
        (.68, -6, chord('F4 C5', strings, .7, attack=.06)), (.72, -6, run('A5 C6 F6', .07, bar, kind='celesta', d=1.2))]),
    'ui_summon_hero_premium': (-15.5, 'hall', .34, 1, lambda: [
        (0, -5, chord('A3 E4', choir, 1.1, attack=.7)), (0, -6, back(plate(1.25, 1.1, 500))),
        (0, -7, air(1.25, 300, 800, 4500, peak=.95, up=2.5, turns=4)),
        (.1, -6, run('A3 C4 E4 A4 C5 E5 A5 C6 E6 A6', .105, string, .95, d=1.)), (1.25, -1, skin(92, .9, 1, .55)),
        (1.25, 0, chord('C4 G4 C5 E5 G5', horn, 1.3, v=.9)), (1.25, -4, chord('C5 E5 G5 C6', choir, 1.4, attack=.08)),
        (1.28, -4, run('G5 C6 E6 G6 C7 E7', .07, bar, kind='bell', d=1.7)), (1.25, -9, plate(2., 1.7, 800)),
        (1.4, -14, scatter(1.1, 30, lambda u: glass(R.choice([2093, 2637, 3136, 4186]), .3), 1.2))]),
    # --- end of a battle
    'ui_battle_win': (-15, 'hall', .28, 1, lambda: [
        (0, -1, chord('C4 G4', horn, .16, v=.85)), (.2, -1, chord('C4 G4', horn, .1, v=.85)),
        (.34, -1, chord('E4 C5', horn, .28, v=.9)), (.7, -1, chord('F4 A4', horn, .26, v=.85)),
        (1.02, -1, chord('G4 B4 D5', horn, .3, v=.9)), (1.4, 1, chord('C4 G4 C5 E5', horn, 1.5, v=1.)),
        (1.4, -4, chord('C4 E4 G4 C5 G5', strings, 1.6, attack=.06)), (0, -6, skin(131, .3, .8, .2)),
        (.34, -5, skin(131, .4, .9, .3)), (.7, -6, skin(175, .3, .8, .25)), (1.02, -6, skin(196, .3, .8, .25)),
        (1.16, -10, scatter(.22, 9, lambda u: snare(.5) * (.4 + .6 * u), 1, .2)), (1.4, -2, skin(98, .9, 1, .6)),
        (1.4, -9, plate(2., 1.8, 700)), (1.45, -6, run('C5 E5 G5 C6 E6 G6 C7', .06, string, d=1.2)),
        (1.9, -9, run('E6 G6 C7', .08, bar, kind='celesta', d=1.2))]),
    'ui_battle_win_star1': (-18, 'room', .3, 1, lambda: [
        (0, -5, air(.12, 1200, 5000, peak=.9)), (.08, -4, skin(160, .3, .9, .2)),
        (.08, 0, run('C6+G5', .05, bar, kind='bell', d=1.1)), (.08, -4, chord('C4 G4', string, .9)),
        (.1, -13, scatter(.4, 9, lambda u: glass(R.choice([2093, 3136, 4186]), .2)))]),
    'ui_battle_win_star2': (-17.5, 'room', .3, 1, lambda: [
        (0, -5, air(.12, 1300, 5500, peak=.9)), (.08, -4, skin(175, .3, .9, .2)),
        (.08, 0, run('E6+C6+G5', .05, bar, kind='bell', d=1.2)), (.08, -4, chord('C4 G4 E5', string, .9)),
        (.1, -12, scatter(.5, 14, lambda u: glass(R.choice([2637, 3136, 4186]), .22)))]),
    'ui_battle_win_star3': (-16.5, 'hall', .3, 1, lambda: [
        (0, -5, air(.12, 1400, 6000, peak=.9)), (.08, -3, skin(131, .5, 1, .3)),
        (.08, 0, run('G6+E6+C6+G5', .05, bar, kind='bell', d=1.6)), (.08, -4, chord('C4 G4 C5 E5', string, 1.3)),
        (.08, -6, chord('C4 G4 C5', horn, .7, v=.8)), (.14, -7, run('C6 E6 G6 C7', .06, bar, kind='celesta', d=1.2)),
        (.1, -12, scatter(.9, 26, lambda u: glass(R.choice([2637, 3136, 4186]), .25)))]),
    'ui_battle_lose': (-17, 'hall', .32, 1, lambda: [
        (0, 0, horn(hz('A4'), .5, .55)), (.55, 0, horn(hz('F4'), .5, .5)), (1.1, 0, horn(hz('D4'), .45, .5)),
        (1.65, 0, horn(hz('E4'), 1.3, .45)), (0, -5, chord('D4 F4', strings, 1., attack=.1)),
        (1.1, -5, chord('A3 D4', strings, .5, attack=.1)), (1.65, -4, chord('A3 C4', strings, 1.4, attack=.12)),
        (0, -5, skin(110, .8, .5, .5)), (1.1, -7, skin(110, .8, .4, .5)), (1.65, -4, skin(98, 1., .6, .6)),
        (1.7, -9, run('A4 E4 C4 A3', .16, string, d=1.4))]),
    # --- the great bow
    'hit': (-25, 'box', .1, 4, lambda: [
        (0, 0, skin(R.uniform(135, 165), .16, .8, .1, .7)), (0, -5, wood(R.uniform(420, 560), d=.07)),
        (0, -9, band(hiss(.06), 900, 3800) * fall(size(.06), .045))]),
    'coin': (-23, 'room', .12, 4, lambda: [
        (0, -3, bar(hz('E6'), .3, .6, 'celesta')), (.055, 0, bar(hz('B6'), .45, .6, 'celesta')), (0, -14, steel(3100, .12))]),
    'bow_shoot': (-21, 'box', .14, 4, lambda: [
        (0, 0, string(hz('G3') * R.uniform(.97, 1.03), .3, 1, .08, .35, 2600)), (0, -1, skin(165, .22, 1, .14, 1.2, .6)),
        (0, -6, wood(430, d=.08)), (.012, -3, air(.3, 5200, 2300, 1200, peak=.12, width=.6, up=1, down=2.5))]),
    # --- heroes
    'Ahelaza': (-16, 'hall', .25, 1, lambda: [  # shield wave over the whole field
        (0, -7, back(steel(392, .5))), (0, -7, chord('C4 G4', horn, .5, v=.4, attack=.35)), (.53, 0, steel(262, 1.3)),
        (.53, -1, skin(120, .5, 1, .3)), (.55, -3, air(1., 700, 2600, 900, peak=.18, width=.8, up=1)),
        (.55, -4, chord('C4 G4 C5', horn, .6, v=.85)), (.6, -10, plate(1.2, 1., 1200))]),
    'Buro': (-16, 'hall', .25, 1, lambda: [  # bell that weakens everyone
        (.05, -8, air(.5, 300, 1500, 700, peak=.85)), (.3, -14, wood(330)), (.54, 0, toll(hz('A3'), 2.)),
        (.54, -4, skin(110, .5, 1, .3)), (.75, -9, chord('A4 E4', strings, .5, attack=.1)),
        (1.05, -9, chord('F4 C4', strings, .6, attack=.1)), (.6, -12, air(.9, 2200, 900, 350, peak=.1, up=1, turns=3))]),
    'Chin': (-17, 'room', .2, 1, lambda: [  # bamboo totem planted at once
        (0, -5, air(.14, 700, 2400, peak=.6)), (.03, -1, wood(hz('E5') * .98)), (.11, -1, wood(hz('G5') * .98)),
        (.19, 0, wood(hz('C5') * .98, d=.2)), (.2, 0, skin(140, .4, .8, .22, .8)), (.2, -4, run('C4 E4 G4', .05, bar, d=.8)),
        (.22, -8, scatter(.45, 40, lambda u: spark(2500, 7000) * (1 - .7 * u), 1.5)), (.25, -8, rubble(.25, 10))]),
    'Fara': (-18, 'room', .22, 4, lambda: [  # one fire ball of the storm: falls, bursts
        (0, -7, air(.33, 3200, 1700, 800, peak=.85, up=1.5)), (.3, 0, burst(115, .7)), (.31, -4, fire(.9, 90, .05)),
        (.3, -10, string(hz('A3'), .4, 1))]),
    'Felinn': (-18, 'room', .2, 1, lambda: [  # thorn ring thrown with a vine whip
        (0, -4, air(.2, 700, 2200, 5200, peak=.9, up=2.5)), (.17, -1, wood(1650, d=.06)), (.17, -5, spark(2500, 4000)),
        (.19, -3, air(.6, 2600, 3600, 2400, peak=.15, width=.3, up=1, turns=7)), (.17, 0, run('E4 A4 C5 E5', .05, string, d=.7)),
        (.2, -10, scatter(.4, 20, lambda u: spark(3000, 7000) * (1 - u), 1.4))]),
    'Frank': (-16, 'room', .25, 1, lambda: [  # leaps, lands on burning fists
        (0, -5, skin(190, .2, .6, .12)), (.02, -4, air(.5, 500, 1900, 650, peak=.45)), (.55, 0, burst(105, .8)),
        (.55, -2, skin(150, .4, 1, .25)), (.57, -5, fire(1.1, 80, .05)), (.58, -7, rubble(.6, 30)),
        (.55, -9, chord('A3 E4', horn, .3, v=1.))]),
    'Helena': (-17, 'hall', .32, 1, lambda: [  # ward of water on the castle
        (0, -1, run('C4 E4 G4 A4 C5 E5 G5 A5 C6', .058, string, d=1.3)),
        (.05, -8, scatter(.6, 14, lambda u: bubble(500 + 900 * u, .08), 1.)),
        (.54, 0, chord('C4 G4 C5 E5', strings, 1.1, attack=.12)), (.54, -5, chord('G5 C6', choir, 1., attack=.15)),
        (.54, -4, run('C6 E6 G6', .08, bar, kind='bell', d=1.5)), (.5, -9, air(1.1, 900, 2600, 1300, peak=.2, turns=3)),
        (.54, -8, skin(130, .5, .6, .3))]),
    'Kado': (-19, 'box', .2, 4, lambda: [  # one of twenty flash strikes
        (0, 0, air(.17, 1800, 6500, 3000, peak=.4, width=.5)), (.05, -3, steel(R.choice([880, 988, 1047]), .4, .8)),
        (.06, -5, skin(210, .15, .9, .09)), (.05, -9, air(.25, 5500, 8000, peak=.1, up=1))]),
    'Kai': (-15.5, 'cave', .22, 1, lambda: [  # thirty bolts within half a second
        (0, 0, scatter(.5, 16, lambda u: burst(R.uniform(130, 240), R.uniform(.08, .2)) * (1 - .3 * u), 1.1, .9)),
        (0, -3, scatter(.55, 140, lambda u: spark(1500, 8000), 1.2, 1)),
        (.03, -3, air(1.7, 900, 500, 330, 260, peak=.12, width=.9, up=.7, down=1.6)), (.35, -4, skin(95, 1., 1, .7)),
        (0, -10, chord('A4 E5', strings, .5, attack=.02, bite=.5))]),
    'Kana': (-17, 'room', .25, 1, lambda: [  # sixty-one arrows rain for two seconds
        (0, -4, run('A3 E4 A4', .03, string, d=.5)), (0, -6, air(.5, 1200, 4200, 5200, peak=.4)),
        (.25, -1, scatter(2., 40, arrow)),
        (.45, 0, scatter(2., 44, lands)),
        (.1, -9, run('E5 C5 A4 G4 E5 C5 A4 G4 E4', .23, string, d=.9))]),
    'Kazumi_move': (-18, 'room', .22, 1, lambda: [  # dash of one second
        (0, -3, skin(230, .15, .8, .09)), (0, 0, air(.95, 600, 3200, 4200, 1200, peak=.35, width=.5)),
        (.1, -6, air(.8, 4500, 7000, 3000, peak=.5, width=.4, turns=3)), (.05, -7, run('E5 A5 B5 E6', .11, string, d=.7, pos=.08))]),
    'Kazumi': (-16.5, 'hall', .24, 1, lambda: [  # one long cut, petals
        (0, 0, air(.34, 900, 6000, 2400, peak=.4, width=.55)), (.1, -1, steel(784, 1.1)), (.11, -4, skin(150, .35, 1, .2)),
        (.1, -2, chord('A3 E4 B4', string, 1.2, pos=.08, v=1.)), (.25, -7, run('B5 A5 E5 C5', .12, string, d=.8, pos=.08)),
        (.2, -12, scatter(.9, 22, lambda u: glass(R.choice([2637, 3520, 3951]), .2), 1.))]),
    'Luci': (-17, 'hall', .25, 1, lambda: [  # turns into bats
        (0, -3, scatter(1.15, 60, wing, .9, 1)),
        (.05, -11, scatter(1., 16, lambda u: bubble(R.uniform(2600, 3900), .04, 1.25), 1., 1)),
        (0, -2, chord('A3 C4 E4', strings, .9, attack=.3)), (0, -7, chord('A4 E5', choir, .8, attack=.25)),
        (0, -4, air(1.3, 400, 1100, 2300, peak=.6, turns=3)), (0, -5, skin(120, .5, .6, .35))]),
    'Oro': (-15.5, 'hall', .22, 1, lambda: [  # hammer, quake over the field
        (.05, -7, air(.48, 350, 1300, 700, peak=.9, up=3)), (.2, -10, chord('A3 E4', horn, .3, v=.6)), (.55, 0, burst(100, .9)),
        (.55, -1, skin(135, .6, 1, .35)), (.55, -4, steel(330, .5, .5)), (.6, -2, rubble(1.2, 75)),
        (.65, -5, air(1.1, 500, 330, 260, peak=.1, width=.7, up=1)), (.9, -7, skin(110, .5, .6, .3))]),
    'RovaSkill_Move': (-17.5, 'hall', .3, 1, lambda: [  # glides out while the screen darkens
        (0, 0, air(1., 700, 2600, 1500, 3800, peak=.6, width=.5, turns=2)), (0, -4, chord('A3 E4 C5', strings, .8, attack=.3)),
        (.05, -4, run('A4 B4 C5 E5 A5 C6', .1, string, d=.8, pos=.1)), (0, -9, back(plate(1., .9, 900))),
        (0, -6, fire(1.1, 40, .6))]),
    'RovaSkill_1': (-18, 'room', .2, 4, lambda: [  # fan strike
        (0, 0, air(.2, 900, 4600, 2100, peak=.45)), (.05, -3, scatter(.05, 7, lambda u: wood(R.uniform(1100, 1900), d=.05), 1, .3)),
        (.08, -3, fire(.5, 80, .08)), (.08, -4, skin(185, .2, .9, .12)), (.08, -9, string(hz('E4'), .4, 1))]),
    'RovaSkill_2': (-16, 'hall', .25, 1, lambda: [  # fan storm, the fourth strike
        (0, -3, air(.55, 600, 3800, 2400, peak=.5, turns=3)), (.16, 0, burst(110, .8)), (.17, -3, fire(1.2, 100, .08)),
        (.16, -4, toll(hz('A3'), 1.3)), (.16, -6, chord('A3 E4 A4', horn, .4, v=1.)), (.2, -9, plate(1.4, 1.2, 600))]),
    'Semu': (-19, 'room', .24, 4, lambda: [  # ice strikes an enemy
        (0, 0, scatter(.09, 8, lambda u: glass(R.uniform(1300, 3800), .28), 1.3, .6)),
        (0, -3, scatter(.16, 26, lambda u: spark(2500, 8000), 1.5)), (0, -3, skin(240, .16, .9, .09)),
        (.01, -6, bar(hz(R.choice(['E6', 'G6', 'A6'])), .5, .7, 'bell'))]),
    'Taz': (-17, 'room', .22, 1, lambda: [  # a snake breaks out of the sand
        (0, -2, skin(125, .4, .9, .25)), (.16, -5, skin(190, .25, .8, .14)),
        (0, 0, air(1.1, 1500, 3800, 2600, 4600, peak=.25, width=.7, up=1, turns=4)),
        (.1, -4, scatter(.75, 150, lambda u: spark(3000, 8000), 1., .7)), (.03, -4, rubble(.5, 30, 300, 1400)),
        (.2, -7, run('A4 C5 B4 A4', .09, flute, d=.1)), (.24, -6, skin(150, .35, 1, .2))]),
    'Tifani': (-17, 'room', .2, 1, lambda: [  # six kegs, fuses lit
        *[(.03 + .085 * i, -1 - (i % 2), wood(250 + 40 * (i * 5 % 6), d=.16), .7 * (i * 5 % 6) / 2.5 - .7) for i in range(6)],
        *[(.03 + .085 * i, -3, skin(165 + 12 * (i * 5 % 6), .2, .8, .12), .7 * (i * 5 % 6) / 2.5 - .7) for i in range(6)],
        (.5, -5, scatter(.9, 130, lambda u: spark(3000, 9000), .9, .6)), (.5, -9, air(.95, 5200, 6800, peak=.3, width=.5)),
        (.53, -4, run('G4 C5 E5', .07, string, d=.7))]),
    'Tunka': (-16, 'hall', .22, 1, lambda: [  # war drum, rings over the ground
        (0, -4, skin(165, .3, .8, .2), -.3), (.12, -3, skin(165, .3, .9, .2), .3), (.25, 0, skin(118, .9, 1, .5, .9)),
        (.25, -5, burst(125, .5)), (.27, -5, air(.9, 900, 500, 320, peak=.1, width=.7, up=1)), (.28, -6, rubble(.5, 26)),
        (.25, -8, chord('A3 E4', horn, .35, v=.9)), (.6, -9, skin(118, .6, .5, .4))]),
    'Manas': (-17, 'hall', .25, 1, lambda: [  # conch and whirlwinds (the game plays none yet)
        (0, -2, chord('A3 E4', horn, .8, v=.45, attack=.18)),
        (.3, 0, air(1.7, 500, 1400, 900, 1700, 700, peak=.4, width=.35, turns=6)),
        (.3, -4, air(1.7, 1500, 3200, 2200, 3600, 1500, peak=.4, width=.3, turns=9)),
        (.5, -9, scatter(1.1, 50, lambda u: spark(1500, 5000), 1.))]),
    'Tina': (-18, 'room', .25, 1, lambda: [  # a bed of flowers opens (none yet)
        (0, -5, air(.3, 500, 2000, peak=.7)),
        *[(.06 + .07 * i, -2, bubble(420 * 1.12 ** i, .07, 1.6), .8 * (i % 3 - 1)) for i in range(7)],
        (.06, 0, run('C5 E5 G5 A5 C6 E6', .075, bar, kind='kalimba', d=.9)),
        (.1, -7, scatter(.6, 50, lambda u: spark(2500, 6500) * .7, 1.)), (.5, -6, chord('C4 G4 E5', string, 1.))]),
    'Gluto': (-16.5, 'room', .22, 1, lambda: [  # slams the ladle (none yet)
        (0, -5, air(.26, 500, 1800, peak=.9, up=2)), (.25, 0, skin(130, .5, 1, .28, 1.)), (.25, -1, steel(440, .8, .8)),
        (.26, -4, scatter(.35, 16, lambda u: bubble(R.uniform(260, 700), .07, 1.7), 1.5)), (.27, -6, rubble(.35, 18)),
        (.42, -9, steel(523, .4, .6))]),
    'Katti': (-18, 'room', .28, 1, lambda: [  # bubbles (none yet)
        (0, -6, air(.35, 900, 3000, peak=.6, turns=1)),
        (.05, 0, scatter(.8, 34, lambda u: bubble(350 * 3.2 ** (u * .7 + .3 * R.random()), R.uniform(.05, .11)), .9)),
        (.1, -4, run('G5 A5 C6 E6 G6', .1, bar, kind='celesta', d=.9)), (.15, -7, chord('C4 G4', string, 1.)),
        (.9, -6, scatter(.2, 6, lambda u: wood(R.uniform(1500, 2600), d=.04)))]),
}


def lighten(x, most=.24):
    """Lowers what lies under 200 Hz until it holds at most that share of the energy (small speakers)."""
    for _ in range(6):
        p = np.abs(np.fft.rfft(x)) ** 2; f = np.fft.rfftfreq(x.shape[1], 1 / SR); low = p[:, f < 200].sum() / p.sum()
        if low <= most: break
        g = max(.5, (most * (1 - low) / (low * (1 - most))) ** .5 * .97)
        x = spectral(x, lambda q: g + (1 - g) / (1 + (200 / (q + 1)) ** 6))
    return x


def render(name, take=0):
    level, where, wet, takes, layers = CLIPS[name]; seed(f'{name}{take or ""}')
    layers = layers(); y = np.zeros((2, max(size(l[0]) + l[2].shape[-1] for l in layers) + 999))
    for at, gain, x, *pan in layers: place(y, x, size(at + .003), db(gain - loudness(x, .06)), *pan)
    if take:                                        # other takes also differ a little in pitch
        k = (1, .975, 1.025, .988)[take] ** (.12 if name[0].islower() and name != 'bow_shoot' else 1)   # tuned ones hardly
        i = np.arange(0, y.shape[1] - 1, k); y = np.array([np.interp(i, range(y.shape[1]), c) for c in y])
    y = np.tanh(y / np.max(abs(y)) * 1.25)          # the layers glue together
    y = lighten(band(room(y, where, wet), 45, 15000, 1))
    end = np.nonzero(np.max(abs(y), 0) > db(-54) * np.max(abs(y)))[0][-1] + 1
    y = y[:, :end]; y = gate(y, .0005, min(.25, end / SR * .3)); y -= y.mean(1, keepdims=True) * hump(end, .5, 1, 1) * 2
    for _ in range(4):                              # loudness first, then a soft ceiling at -3 dB
        y = soft(y * db(level - loudness(y)), db(-3))
    return y


def soft(x, top):
    """Leaves what is under 60 % of top alone and bends the rest below it."""
    return np.where(abs(x) > top * .6, np.sign(x) * top * (.6 + .4 * np.tanh((abs(x) / top - .6) / .4)), x)
