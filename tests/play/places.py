#!/usr/bin/env python3
"""Every place takes what it is for: places.py GAME SCENE [ROOM...]"""
import itertools
import json
import math
import os
import sys
import tempfile

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from rooms import Play, name
from run import Failed

GROWN_UP, CHILD, THIRD = 'Sam', 'Ben', 'Nora'
GROUP = {'Sam': 'Men', 'Ben': 'Boys', 'Nora': 'Women'}


class Walk(Play):
    def __init__(self, program, scene, root):
        if scene != 'Home':
            first = Play(program, 'Home', root)
            first.do('pause')
            first.stop()
        super().__init__(program, scene, root) if scene == 'Home' else self.again(program, scene, root)
        self.held = None

    def again(self, program, scene, root):
        self.program, self.scene, self.root, self.problems = program, scene, root, []
        self.start()

    def get(self, path, rest=''):
        return self.do(f'get {json.dumps(path)} {rest}')

    def show(self, room, x):
        """Moves the camera as near to x as the room lets it."""
        ends = [self.do(f'room {room} {end}')['camera'][0] for end in (0, 1)]
        share = (x - ends[0]) / (ends[1] - ends[0]) if ends[1] > ends[0] else 0
        self.do(f'room {room} {min(max(share, 0), 1)}', 'step 1')

    def lift(self, thing, grip):
        """Puts a finger on it; answers whether it follows."""
        x, y = self.game.place(grip)
        self.do(f'touch 0 down world {x} {y}', 'step 3', f'touch 0 move world {x} {y + 0.3}', 'step 3')
        before = self.get(thing)['position']
        self.do(f'touch 0 move world {x} {y + 0.8}', 'step 3')
        after = self.get(thing)['position']
        self.finger = [x, y + 0.8]
        return abs(after[1] - before[1]) > 0.2

    def bring(self, thing, goal):
        """The thing itself comes to the goal, wherever the finger holds it."""
        for _ in range(8):
            at = self.get(thing)['position']
            if math.dist(at[:2], goal) < 0.02:
                break
            start, self.finger = self.finger, [self.finger[i] + goal[i] - at[i] for i in (0, 1)]
            for step in range(1, 5):
                x, y = [a + (b - a) * step / 4 for a, b in zip(start, self.finger)]
                self.do(f'touch 0 move world {x} {y}', 'step 1')
        self.do('step 3')

    def release(self, steps=45):
        self.do('touch 0 up world %s %s' % tuple(self.finger), f'step {steps}')


def fetch(walk, doll):
    walk.do('tap DollsButton', 'step 60', f'tap Groups/{GROUP[doll]}', 'step 90')


if __name__ == '__main__':
    program, scene = os.path.abspath(sys.argv[1]), sys.argv[2]
    with tempfile.TemporaryDirectory(prefix='places-') as root:
        walk = Walk(program, scene, root)
        import code, readline
        code.interact(local=globals())
