#!/usr/bin/env python3
"""What a machine works on takes the place of what is in it: exchange.py GAME

In each hole of lions, shrine and lamp lies a gem that is wrong there, and in each machine something else than is wanted now.
The next thing is let go on it, and lies there; the first one has fallen out, can be seen, and follows a finger.
"""
import os
import sys
import tempfile

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from rooms import Play, name

LEAST = 0.05                                   # square units: so much of it takes a finger
# Of each room the end of the holes' paths and their number; where the wrong thing and the next one come from.
HOLES = {('3_Wizard', 'WorkShopRoom'): [('/Hole', 11, 'RedGems', 'BlueGems')],
         ('4_Fairy', 'ParentsRoom'): [('/GemHollow', 1, 'RedGem', 'BlueGem')],
         ('2_Village', 'Tailor'): [('/HatMachine/Needle', 1, 'Boater', 'Bowler'), ('/HatMachine/Pin', 1, 'FlowerSpool', 'StarSpool')],
         ('2_Village', 'School'): [('/SewingMachine/Needle', 1, 'BearFabric', 'CatFabric'), ('/ColourMachine/Spout', 1, 'LeftFlask', 'RightFlask'),
                                   ('/Tripod/Ring', 1, 'LeftFlask', 'RightFlask'), ('/Scale', 1, 'Apple', 'Pretzel')]}


class Walk(Play):
    def show(self, room, x):
        left, right = (self.do(f'room {room} {end}')['camera'][0] for end in (0, 1))
        self.do(f'room {room} {min(max((x - left) / (right - left), 0), 1)}', 'step 2')

    def carry_from(self, room, start, goal):
        """The name of what a finger took there, and let go at the goal."""
        self.show(room, start[0])
        self.do('touch 0 down world %s %s' % tuple(start), 'step 20', 'touch 0 move world %s %s' % (start[0], start[1] + 0.5), 'step 2')
        held = self.do('held')
        self.show(room, goal[0])
        self.do('touch 0 move world %s %s' % tuple(goal), 'step 12', 'touch 0 up world %s %s' % tuple(goal), 'step 90')
        return name(held[0]) if held else None

    def faults(self, room, hole, sources):
        at, path = hole['at'], hole['path']
        wrong, right = (self.carry_from(room, source, at) for source in sources)
        inside = {name(each) for each in self.do(f'find {path}/') if each['path'].count('/') == path.count('/') + 1}
        if right not in inside or wrong in inside:
            yield f'{path}: {right} has not replaced {wrong}'
        else:
            self.show(room, at[0])
            reach = self.do(f'reach {wrong}')
            if reach['free'] < LEAST or self.carry_from(room, reach['at'], sources[0]) != wrong:
                yield f'{path}: {wrong} fell out, and cannot be taken again: {reach}'
        self.carry_from(room, at, sources[1])


def walk(program):
    for (scene, room), places in HOLES.items():
        with tempfile.TemporaryDirectory(prefix='exchange-') as root:
            play = Walk(program, scene, root)
            for end, count, *things in places:
                play.show(room, 0)
                sources = [next(each['at'] for each in play.do(f'touchables {room}') if each['path'].endswith(thing)) for thing in things]
                holes = [each for each in play.do(f'receivers {room}') if each['path'].endswith(end)]
                if len(holes) != count:
                    yield f'{room} has {len(holes)} places {end}'
                for hole in holes:
                    yield from play.faults(room, hole, sources)
            play.stop()
            yield from play.problems


if __name__ == '__main__':
    found = list(walk(os.path.abspath(sys.argv[1])))
    print(*found, sep='\n')
    sys.exit(1 if found else 0)
