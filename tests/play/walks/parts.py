#!/usr/bin/env python3
"""A picture that is drawn only where something has changed looks like one that is drawn whole: parts.py GAME [--all]

In every room, or in some of each location, everything rests, is tapped and is carried about. Each picture on the way is
drawn in parts, upon the last one, and once more whole; not one pixel may differ. On average at most three pixels are
drawn for each that has changed."""
import random
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor

from rooms import FINGERS, SCREENS, Play

LOCATIONS = 'Home', '1_Castle', '2_Village', '3_Wizard', '4_Fairy', 'GemCraftingScene', 'RunicRoomScene'
SAMPLE = 2                                      # rooms of each location
MOST_DRAWN = 3                                  # pixels for each that has changed


class DrawnTwice(Play):
    pictures = drawn = changed = 0
    where = 'at the start'

    def do(self, *lines):
        for line in lines:
            is_step = line.startswith('step')
            answer = super().do(line.replace('step', 'redraw', 1) if is_step else line)
            if is_step:
                self.pictures += answer['pictures']
                self.drawn += answer['drawn']
                self.changed += answer['changed']
                if answer['wrong']:
                    sys.exit(f'{self.scene}, {self.where}: {answer["wrong"]} pixels differ')
        return answer

    def visit(self, room, place):
        is_seen = self.look(room, place)
        self.where = f'{room} at {place}, at rest'
        self.do('settle', 'step 20')
        things = [thing for thing in self.props(room) if is_seen(thing['at'])]
        self.where = f'{room} at {place}, after taps'
        for thing in things[:2 * FINGERS]:
            self.tap([thing['at']])
            self.do('step 5')
        self.where = f'{room} at {place}, while things are carried'
        spots = [thing['at'] for thing in self.props(room) if thing['carried'] and is_seen(thing['at'])][:FINGERS]
        if spots:
            self.carry([(spot, [spot[0] + 1, min(spot[1] + 3, 9)]) for spot in spots])
        self.do('step 20')


def walk(program, scene, wants_all):
    with tempfile.TemporaryDirectory(prefix='parts-') as root:
        play = DrawnTwice(program, scene, root)
        rooms = play.rooms()
        for room in rooms if wants_all else random.Random(scene).sample(rooms, min(SAMPLE, len(rooms))):
            for place in SCREENS if wants_all else [0.5]:
                play.visit(room, place)
        play.stop()
        return play.pictures, play.drawn, play.changed


if __name__ == '__main__':
    with ThreadPoolExecutor(4) as pool:
        walks = list(pool.map(lambda scene: walk(sys.argv[1], scene, '--all' in sys.argv), LOCATIONS))
    pictures, drawn, changed = map(sum, zip(*walks))
    screens = drawn / (480 * 270)
    print(f'{pictures} pictures took {screens:.0f} screens of pixels, {drawn / max(changed, 1):.2f} for each that changed')
    if not 0 < screens < pictures / 2:
        sys.exit('most of them were drawn whole, which proves nothing')
    if drawn > MOST_DRAWN * changed:
        sys.exit('too many pixels were drawn again as they were')
