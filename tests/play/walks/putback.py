#!/usr/bin/env python3
"""What is put back is there again: putback.py GAME SCENE [ROOM...]

Whatever a finger lifts, carries a little and lets go where it was, is there as before, and in what held it. What is long is
then held by an end, in turn, and let go a little lower: it doesn't fall, nor go anywhere else. What a press hands out is let
go on what gave it, and is in there again. Then all that is shut is opened, for what lies inside. A restart changes none of it.
"""
import json
import math
import os
import sys
import tempfile

import places
from rooms import name, tips

CHANGES = ('GemCave/Saved/Chain',              # a chain closes up below a gem,
           '/Bookcase/Row/', '/Rollers/',      # and a row beside a book or a roller;
           '/Corner/Carrot',                   # nobody plants a carrot again,
           '/Chariot',                         # it trots off, and acorns that fell close together roll apart,
           '/Acorn',
           '/Balloon/', '/Swing/')             # and these have moved on with whoever hangs there
SAME = 0.15                                    # units that nobody sees
LOWER, NEAR = [0.1, -0.3], 0.6                 # how far a child misses, and how far from there it may come to rest


class Walk(places.Walk):
    luggage = []

    def __init__(self, *args):
        super().__init__(*args)
        self.kept = set()                      # where things lie that were put back

    def put_back(self, room):
        self.room, self.tried, self.turn = room, set(), 0
        self.do(f'room {room} 0.5', 'step 60')
        self.put_all_back(True)
        for door, at in list(self.doors(room)):
            self.tap_door(door, at)
        self.put_all_back(False)               # between two boards of a cupboard, lower is in the other one

    def put_all_back(self, may_miss):
        for thing in [each for each in self.things(self.room) if each['path'] not in self.tried and each['at']]:
            self.show(self.room, thing['at'][0])
            reach = self.game.ask(f'reach {thing["path"]}')
            if not reach['ok']:
                continue                       # two have one name
            self.tried.add(thing['path'])
            if not thing['carried']:
                if self.hands_out(thing):
                    self.return_what_it_gives(thing, reach['result']['at'] or thing['at'])     # popcorn has no picture of its own
                continue
            if not reach['result']['at']:
                continue                       # something lies on it
            ends = tips(reach['result'])
            if self.return_to_place(thing, reach['result']['at']) and ends and may_miss:
                self.turn = 1 - self.turn
                self.return_to_place(thing, ends[self.turn], LOWER)

    def restart(self):
        def places():
            return {path: place['result']['position'][:2] for path in self.kept if (place := self.game.ask(f'get {json.dumps(path)}'))['ok']}
        before = places()
        self.do('pause')
        self.stop()
        self.start()
        after = places()
        self.faults += [f'{path} lay at {at}, and after a restart at {after.get(path)}' for path, at in before.items()
                        if math.dist(at, after.get(path, [0, 0])) > SAME and not any(part in path for part in CHANGES)]

    def hands_out(self, thing):
        gives = self.game.ask(f'get {json.dumps(thing["path"])} ZDClickSpawner generateInPointer')
        return gives['ok'] and gives['result']

    def take(self, grip):
        """Presses there, and carries what that gives aside and back; answers it, still in the finger."""
        x, y = grip
        self.do(f'touch 0 down world {x} {y}', 'step 3', f'touch 0 move world {x} {y + 0.5}', 'step 18')
        held, self.finger = self.do('held'), [x, y]
        if held:
            self.finger = [x, y + 0.5]
            self.point([x + 1, y + 0.8])
        return [name(each) for each in held]

    def return_what_it_gives(self, thing, grip):
        given = self.take(grip)
        if given:
            self.do('step 30')                 # it has left what gave it
            self.point(grip)
            self.do('step 12')
        self.release()
        self.do('step 60')
        if not given:
            return
        self.deeds += 1
        about = [each for each in self.named(given[0]) if each['active'] and '/Pool/' not in each['path']]
        if about and not any(part in thing['path'] for part in CHANGES):
            self.faults.append(f'{given[0]}, put back into {thing["path"]}, is {about[0]["path"]} at {about[0]["position"][:2]}')

    def return_to_place(self, thing, grip, missing=None):
        """Takes it there, and lets go at the grip, or where the thing itself misses its place by so much. True when it lies there."""
        before = self.game.ask(f'get {json.dumps(thing["path"])}')
        if not before['ok'] or not before['result']['screen']:
            return False
        lay, at = before['result']['path'], before['result']['position'][:2]
        held = self.take(grip)
        if held == [name(thing)]:
            if missing:
                self.bring(self.do('held')[0]['path'], [a + b for a, b in zip(at, missing)])
            else:
                self.point(grip)
            self.do('step 12')
        self.release()
        self.do('step 60')
        if held != [name(thing)]:
            return False                       # it gives something, or is on its way
        self.deeds += 1
        now = min((self.get(each['path']) for each in self.named(name(thing))), key=lambda each: math.dist(each['position'][:2], at),
                  default={'path': 'nowhere', 'position': [0, 0]})
        if math.dist(at, now['position'][:2]) <= (NEAR if missing else SAME) and now['path'].startswith(lay.split('/')[0] + '/'):
            self.kept.add(now['path'])
            return True
        if not any(part in lay for part in CHANGES):
            self.faults.append(f'{lay}, held at {grip} and put back at {at}, is {now["path"]} at {now["position"][:2]}')
        return False


def faults(program, scene, rooms):
    with tempfile.TemporaryDirectory(prefix='putback-') as root:
        walk = Walk(program, scene, root)
        for room in rooms or [room for room in walk.rooms() if room not in ('MainMenu', 'MinigameRoom')]:
            walk.put_back(room)
        walk.restart()
        walk.stop()
        print(f'{scene}: {walk.deeds} things put back, {len(walk.faults)} of them in vain')
        return walk.faults + walk.problems + ([] if walk.deeds else ['nothing was put back'])


if __name__ == '__main__':
    found = faults(os.path.abspath(sys.argv[1]), sys.argv[2], sys.argv[3:])
    print(*found, sep='\n')
    sys.exit(1 if found else 0)
