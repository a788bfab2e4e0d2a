#!/usr/bin/env python3
"""Machines work again while somebody keeps what they took or gave before: again.py GAME [MACHINE...]

Of the thing that a machine needs, or has made, one is laid on the floor, the next is left in another room, and a third stays in
a finger. Each has grown anew after two minutes, and with the fourth the machine works as on the first day. When the one on the
floor comes home then, because it is eaten or in the bin, nothing changes any more.
"""
import os
import sys
import tempfile

from run import Failed, Game, check

LEFT, RIGHT = '439.37 3.7', '442.63 3.7'      # of the potion table
GROWN = 7500                                   # frames, two minutes and a bit

# A room: its scene, its name, where the camera shows all of it, a free spot on its floor, and another room.
CAULDRON = '3_Wizard', 'TreeRoom', 0.1, 4, 'SecretRoom'
TABLE = '3_Wizard', 'SecretRoom', 0, 7, 'TreeRoom'
ALTAR = '3_Wizard', 'SecretRoom', 0.75, -6, 'TreeRoom'
BAKERY = '1_Castle', 'CastleKitchen', 1, -1, 'KingsRoom'

# The thing, what is done for each of it, what is done with the last one, and what is then to be seen.
MACHINES = {
    'altar': (ALTAR, 'PinkScrollPlace/Spot/PinkScroll', [],
              ['carry PinkCrystal to 455.1 3.6', 'carry PinkScrollPlace/Spot/PinkScroll to 455.9 3.6', 'step 100'],
              'get PinkCrystal/Look/Sprites/Woken', 'active == true'),
    'potions': (TABLE, 'EarthPlace/Spot/Earth', [],
                [f'carry EarthPlace/Spot/Earth to {LEFT}', f'carry WaterPlace/Spot/Water to {RIGHT}', 'step 200'],
                'get Merger/Middle/FlowerPotion', 'active == true'),
    'brew': (CAULDRON, 'BrownLeafPlace/Spot/BrownLeaf', [], ['carry BrownLeafPlace/Spot/BrownLeaf to Cauldron', 'step 60'],
             'get Cauldron ZDCWizardTreeRoomCauldron lastRecipe', '. == "leaf_cauldron_brown"'),
    'pretzel': (BAKERY, 'Baked/Spot/Pretzel', ['tap 270.56 1.84', 'step 400'], ['tap 270.56 1.84', 'step 400'],
                'get Baked/Spot/Pretzel', 'active == true'),
}


def play(game, place, thing, make, use, question, expectation):
    _, room, camera, aside, other = place
    name = thing.split('/')[-1]

    def look():
        return game.do(f'room {room} {camera}', 'step 10', f'room {room} {camera}')['camera'][0]

    game.do('settle', 'step 90')
    floor = f'{look() + aside} 0.7'
    if room == 'CastleKitchen':
        game.do('carry Box/Tray to 270.56 2.98')
    game.do(*make, f'carry {thing} to {floor}', f'step {GROWN}')

    game.do(*make, f'take {thing}')
    middle = game.do(f'room {other} 0.5', 'step 10', f'room {other} 0.5')['camera'][0]
    game.do(f'bring {middle} 0.7', 'release', f'step {GROWN}')

    middle = look()
    game.do(*make, 'step 1')
    x, y = game.place(thing)
    game.do(f'touch 1 down world {x} {y}', 'step 2', f'touch 1 move world {x} {y + 0.5}', 'step 2', f'touch 1 move world {middle} 8', f'step {GROWN}')

    game.do(*use)
    check(game.ask(question), expectation)
    game.do(f'call {room}/Saved/Floor/{name} ZDDraggableObject DestroyMe', 'step 60')
    check(game.ask(question), expectation)
    check(game.ask('held'), f'*.path says "{name}"')
    check(game.ask('problems'), '. == []')


if __name__ == '__main__':
    faults = 0
    for machine in sys.argv[2:] or MACHINES:
        place, *turn = MACHINES[machine]
        with tempfile.TemporaryDirectory(prefix='again-') as root:
            game = Game(os.path.abspath(sys.argv[1]), root, ['--skip-splash', '--scene', place[0]])
            try:
                play(game, place, *turn)
            except Failed as failure:
                print(f'{machine}: {failure}', flush=True)
                faults += 1
            game.process.kill()
            game.process.wait()
    sys.exit(1 if faults else 0)
