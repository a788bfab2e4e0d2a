#!/usr/bin/env python3
"""What stands, stands: stands.py GAME SCENE [--every N] [ROOM...]

A finger takes every thing of a room that can be carried, and lets it go above a flat board. The lowest that one sees of it
then touches the board: it neither floats nor sinks in. What rises by nature, such as a balloon, never comes to lie there.
With `--every` only each Nth thing is tried.
"""
import json

from rooms import tell_faults, too_few

MOST = 0.075                                   # units, eight pixels; below some drawings a few are empty
LEAST = 0.05                                   # square units: less of a thing takes no finger
HEIGHT, ABOVE = 5.5, 9
PLACES = 0.5, 0, 1, 0.25, 0.75                 # of the camera: a lamp or a shelf may get the thing at some of them
BOARD = {'blueprint': 'Shelf', 'name': 'LostBoard', 'layer': 'L_FLOOR', 'position': [0, HEIGHT], 'width': 4000, 'order': 30000}
WALL = {'name': 'LostWall', 'position': [0, HEIGHT - 0.5], 'scale': [30000, 40],       # of a colour that nothing else has
        'components': [{'type': 'SpriteRenderer', 'sprite': 'castle-mask', 'color': '#ff00ff', 'sortingOrder': 1}]}


class Walk:
    def __init__(self, play, room):
        self.play, self.room = play, room
        self.left, self.right = (play.do(f'room {room} {end}', 'step 5', 'room')['camera'][0] for end in (0, 1))

    def look(self, x):
        share = (x - self.left) / (self.right - self.left) if self.right > self.left else 0.5
        self.play.do(f'room {self.room} {min(max(share, 0), 1)}', 'step 2')

    def ask(self, line):
        """None about what is gone with the thing in which it lay."""
        answer = self.play.game.ask(line)
        return answer['result'] if answer['ok'] else None

    def lift(self, path):
        """What a finger gets there."""
        thing = self.ask(f'get {json.dumps(path)}')
        if thing:
            self.look(thing['position'][0])
        reach = self.ask(f'reach {path}')
        if not reach or reach['free'] < LEAST:
            return None
        x, y = reach['at']
        self.play.do(f'touch 0 down world {x} {y}', 'step 1', f'touch 0 move world {x} {y + 0.5}', 'step 20')
        held = self.play.do('held')
        if not held:
            self.play.do('touch 0 up', 'step 30')
        return held[0]['path'] if held else None

    def put(self, path):
        """Onto the board; answers its path there."""
        for place in PLACES:
            path = self.lift(path)
            if not path:
                return None
            x = self.left + (self.right - self.left) * place
            self.look(x)
            self.play.do(f'touch 0 move world {x} {ABOVE}', 'step 30', f'touch 0 up world {x} {ABOVE}', 'step 150')
            for thing in self.play.named(path.split('/')[-1]):
                if thing['active'] and thing['path'].rpartition('/')[0] == 'LostBoard':
                    return thing['path']
        return None

    def faults(self, every):
        things = [thing['path'] for thing in self.play.things(self.room) if thing['carried'] and thing['at']][::every]
        stood = 0
        for path in sorted(things, key=lambda path: -path.count('/')):         # first what lies in others
            thing = self.put(path)
            gap = self.ask(f'gap {thing}') if thing else None
            if gap is None:
                continue
            stood += 1
            if abs(gap) > MOST:
                yield f'{path} {"floats" if gap > 0 else "sinks in"} by {abs(gap):.2f}'
            self.play.do(f'call {json.dumps(thing)} ZDDraggableObject SetActive false')
        yield from too_few(self.room, stood, len(things))
        print(f'{self.room}: {stood} of {len(things)} things stood', flush=True)


if __name__ == '__main__':
    tell_faults(lambda play, room, every: Walk(play, room).faults(every), BOARD, WALL)
