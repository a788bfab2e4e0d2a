#!/usr/bin/env python3
"""Every touch gets an answer: answers.py GAME SCENE [--every N] [ROOM...]

In every room, all that takes a finger is tapped, and what can be carried is lifted and set down where it was. Each time
something moves, and something is heard. With `--every` only each Nth thing is touched.
"""
import argparse
import os
import sys
import tempfile

from rooms import Play, name

LEAST = 0.01                                   # square units: less of it takes no finger


class Walk:
    def __init__(self, play, room):
        self.play, self.room = play, room
        self.ends = [play.do(f'room {room} {end}', 'step 5', 'room')['camera'][0] for end in (0, 1)]
        self.moving, self.sounding = set(), set()      # by themselves
        self.touched = 0

    def look(self, x):
        left, right = self.ends
        share = (x - left) / (right - left) if right > left else 0.5
        self.play.do(f'room {self.room} {min(max(share, 0), 1)}', 'step 2')

    def idle(self, frames):
        seen = self.play.do(f'watch {frames}')
        self.moving |= set(seen['moved'])
        self.sounding |= set(seen['sounds'])

    def finger(self, action, x, y, frames):
        self.play.do(f'touch 0 {action} world {x} {y}')
        return self.play.do(f'watch {frames}')

    def lacks(self, path, *answers):
        """What is missing in the answer to one touch."""
        moved = {each for answer in answers for each in answer['moved']}
        sounds = {each for answer in answers for each in answer['sounds']}
        if not moved - self.moving and not any(each.startswith(path) for each in self.moving):
            yield 'nothing moves'
        if not sounds - self.sounding:
            yield 'nothing is heard'

    def faults(self, thing):
        path = thing['path']
        answer = self.play.game.ask(f'reach {path}')
        if not answer['ok'] or answer['result']['free'] < LEAST:
            return                             # hidden now, or gone with what was touched before
        x, y = answer['result']['at']
        self.look(x)
        self.idle(12)
        self.touched += 1
        for lack in self.lacks(path, self.finger('down', x, y, 6), self.finger('up', x, y, 40)):
            yield 'tapped', lack
        if not thing['carried']:
            return
        answer = self.play.game.ask(f'reach {path}')
        if not answer['ok'] or answer['result']['free'] < LEAST:
            return
        x, y = answer['result']['at']
        self.idle(6)
        for lack in self.lacks(path, self.finger('down', x, y, 20)):
            yield 'lifted', lack
        for height in 0.2, 0.4, 0.4, 0.3, 0.1, 0, 0:
            self.finger('move', x, y + height, 3)
        for lack in self.lacks(path, self.finger('up', x, y, 50)):
            yield 'set down', lack

    def all_faults(self, every):
        for thing in self.play.props(self.room)[::every]:
            for deed, lack in self.faults(thing):
                yield f'{thing["path"]} is {deed}: {lack}'
        print(f'{self.room}: {self.touched} things', flush=True)


if __name__ == '__main__':
    parser = argparse.ArgumentParser()
    parser.add_argument('game')
    parser.add_argument('scene')
    parser.add_argument('rooms', nargs='*')
    parser.add_argument('--every', type=int, default=1)
    wanted = parser.parse_args()
    with tempfile.TemporaryDirectory(prefix='answers-') as root:
        play = Play(os.path.abspath(wanted.game), wanted.scene, root)
        rooms = wanted.rooms or play.rooms()
        found = [fault for room in rooms for fault in Walk(play, room).all_faults(wanted.every)]
        play.stop()
    print(*found, *play.problems, sep='\n')
    sys.exit(1 if found or play.problems or not rooms else 0)
