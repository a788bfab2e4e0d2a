#!/usr/bin/env python3
"""The old thing comes back to the child: exchange.py GAME SCENE [ROOM...]

Of all places for one, each takes two things, one after the other. Then a finger lets the first go on the second. It gets the
place, or a free one of the same kind beside it, and a finger gets the other one where it has fallen out. Only what no finger
could take stays where it is. What the place does not take while it is free, or uses up, is not tried there.
"""
import json
import os
import sys

import pairs


class Walk(pairs.Walk):
    refused = ()

    def lies_in(self, path, thing):
        return f'{self.path(thing)}'.rpartition('/')[0] == path

    def can_be_taken(self, thing):
        path = self.path(thing)
        return any(each['path'] == path and each['at'] for each in self.do(f'touchables {self.room}'))

    def is_held(self, thing):
        holder = f'{self.path(thing)}'.rpartition('/')[0]
        return bool(holder) and self.game.ask(f'get {json.dumps(holder)} ZDSocket')['ok']

    def put_into_free(self, thing, path):
        """Answers whether it stays there."""
        self.make_room(path, 1)
        place = self.place(path)
        if not place['at'] or not self.goal(place, thing) or not self.fetch(thing, place):
            return False
        return bool(self.give(thing, path)) and self.lies_in(path, thing)

    def exchange(self, old, new, place):
        path, goal = place['path'], self.goal(place, new)
        if not self.fetch(new, place):
            return
        if not self.lies_in(path, old) or not self.can_be_taken(old):
            self.release()
            return
        self.look_at(self.get(path)['position'][0])
        self.bring(new, goal, self.middle)
        self.release()
        self.deeds += 1
        if self.lies_in(path, old):
            now = self.path(new)
            if not self.is_held(new) and self.put_into_free(new, path):  # else it was full, or used up, since it was there
                self.fault(f'is refused, and lies in {now}, while {old[0]} was there', new, path)
            return
        self.do('step 60')
        if not self.lies_in(path, new):
            self.fault(f'pushed {old[0]} out, and is not there', new, path)
        self.look_at(self.get(path)['position'][0])
        found = self.find(old)
        reach = found and self.do(f'reach {found}')
        if self.lift(old):
            self.release()
        elif not reach or not reach['movable']:    # it may lie in a pile
            self.fault(f'fell out for {new[0]}, and cannot be taken again: {reach}', old, path)

    def try_place(self, place):
        path, socket = place['path'], self.get(place['path'], 'ZDSocket')
        kind = socket['socketTag']['name']
        if pairs.OTHERS.search(kind) or socket['maxAcceptedItems'] != 1:
            return
        self.do(f'listen {json.dumps(path)} ZDSocket')
        fitting = []
        for thing in self.candidates(place, kind):
            if self.put_into_free(thing, path):
                fitting.append(thing)
            if len(fitting) == 2:
                self.tried += 1
                self.exchange(fitting[1], fitting[0], place)
                break
        for thing in fitting:
            self.put_away(thing)


if __name__ == '__main__':
    sys.exit(1 if list(pairs.faults(os.path.abspath(sys.argv[1]), sys.argv[2], sys.argv[3:] or None, Walk)) else 0)
