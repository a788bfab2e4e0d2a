#!/usr/bin/env python3
"""Whoever gives something for something never gives nothing: gifts.py GAME [MACHINE...]

Each machine, teller and lion is made to give twelve times, by what a finger does there. All that it gave is laid out in the
room and stays there. `tests/game/core/Stores.cpp` asks every store of every place, while dolls keep what it gives.
"""
import os
import random
import sys
import tempfile

from recipes import DISHES, MERGER, SCHOOL, TAILOR, Kitchen
from run import Failed

TIMES = 12
FADE = {'cures'}                               # by themselves, when they lie about for long
WORKSHOP, SMITHY = ('3_Wizard', 'WorkShopRoom', 0, []), ('3_Wizard', 'WorkShopRoom', 1, [])
LOOM, LECTERN = ('3_Wizard', 'WorkShopRoom', 1, []), ('3_Wizard', 'SecretRoom', 0.4, [])
FAIR, TELLER, SALON = ('2_Village', 'Fair', 0.5, []), ('2_Village', 'Fair', 1, []), ('2_Village', 'Salon', 1, [])

# What a finger does, the frames that it takes, how the gifts' names begin, and in whose tray one lies then, if in any.
MACHINES = {
    'loom': (LOOM, ['carry YarnBasket to Loom/Spindle', 'tap Loom/OffLever'], 160, ['Scarf', 'Beanie', 'Mittens', 'BowTie'], None),
    'lion': (WORKSHOP, [f'carry RedGems to GoldLion/Setting{hole}/Hole' for hole in (1, 2, 3)], 200, ['LionToy-red'], 'Jaw/Mouth'),
    'smith': (SMITHY, ['carry GoldTub to SmithsBench/Anvil', 'take SmithsHammer', 'bring 266 4.3', 'step 90', 'bring 264.4 5.1', 'release'], 60,
              ['StarOrnament', 'BellOrnament', 'FleurOrnament', 'MoonOrnament'], 'Small/Tray'),
    'merger': (MERGER, ['carry %s to %s' % tuple(map(str.strip, step.split('>'))) for step in DISHES['steam potion'][1]], 330, ['SteamPotion'], 'Merger/Middle'),
    'clown': (FAIR, ['take WaterGun', 'bring 112 4.5', 'step 150', 'release'], 150, ['Prize'], 'Clown/Tray'),
    'fortune teller': (TELLER, ['tap 127.7 4.5'], 160, ['FortuneBall'], 'FortuneTeller/Tray'),
    'lectern': (LECTERN, ['take RedBook', 'bring 446.8 6.6', 'bring 448.2 3.9', 'release'], 260, ['RedStaff'], None),
    'cures': (TAILOR, ['carry %s to %s' % tuple(map(str.strip, step.split('>'))) for step in DISHES['cure'][1]], 120, ['Cure'], 'CureMachine/Tap'),
    'sewing machine': (SCHOOL, ['carry %s to %s' % tuple(map(str.strip, step.split('>'))) for step in DISHES['bear'][1]], 120, ['SoftToy'], 'SewingMachine/Needle'),
    'photo booth': (SALON, ['tap Booth/Camera'], 60, ['Print'], 'Booth/Prints'),
}


def gifts(game, names):
    """The paths of those that are out."""
    found = [each['path'] for name in names for each in game.do(f'find /{name}') if each['active']]
    return [path for path in found if path.rpartition('/')[2].startswith(tuple(names)) and '/Pool' not in path]


def faults(program, name):
    place, steps, frames, names, tray = MACHINES[name]
    with tempfile.TemporaryDirectory(prefix='gifts-') as root:
        game = Kitchen(program, root, place, random.Random(name))
        laid = 0
        for time in range(1, TIMES + 1):
            game.look()
            game.do(*steps, f'step {frames}')
            given = gifts(game, names)
            if len(given) <= laid and name not in FADE or tray and not any(f'{tray}/' in path for path in given):
                yield f'{name}: after {time} times {len(given)} gifts are out'
                break
            game.look()
            while tray and (waiting := [path for path in gifts(game, names) if f'{tray}/' in path]):
                x, _ = game.place(f'{waiting[-1]}/Look')
                game.do(f'carry {waiting[-1]}/Look to {x + game.chance.uniform(-3, 3)} {game.chance.uniform(0.4, 1.4)}')
            laid = len(given)
        problems = game.do('problems')
        if problems:
            yield f'{name}: {problems}'
        game.quit()


def main(program, *names):
    found = []
    for name in names or MACHINES:
        try:
            found += faults(os.path.abspath(program), name)
        except Failed as failure:
            found.append(f'{name}: {failure}')
    print(*found, sep='\n')
    sys.exit(1 if found else 0)


if __name__ == '__main__':
    main(*sys.argv[1:])
