#!/usr/bin/env python3
"""Whoever is put where something moves is still there afterwards: folded.py GAME SCENE [--every N] [ROOM...]

In each room every button is tapped or pulled, and every seat taken, until something opens, shuts, folds away, slides, turns or
rocks. Two dolls, a hamster and a toy are let go in it, on it and before it, and then it moves; the toy also in the midst of
that. Each is in view at once, and again after a few more taps. A finger takes it off, and on the floor it stands upright.
With `--every` only each Nth of these spots is tried.
"""
import json
import math
import sys
import tempfile
from functools import cache

import places
from rooms import Play, command_line
from run import Failed

TOY = places.BERRY | {'name': 'LostToy', 'picture': 'bedroom-teddy', 'sockets': []}
HAMSTER = {'blueprint': 'PetHamster', 'name': 'LostHamster', 'number': 970}
RIDER = 'Guest2'
FEET = {'Guest0': 1.33, 'Guest1': 0.75, RIDER: 1.33, 'LostToy': 0, 'LostHamster': 0}       # below the middle
LEAST_WAY = 0.1                                # units that something moves
LARGE = 1                                      # units, of what carries or hides somebody
APART = 1                                      # between two spots
MIDST = (4, -0.1), (12, 0.3)                   # frames after the tap, and how far above the spot a toy is let go then
OVER = 200                                     # frames that all takes
PRESSES = 4                                    # until all pages have been turned
LEAST = 0.03                                   # square units that take a finger
ASKEW = 1                                      # degrees


class Walk(places.Walk):
    luggage = [TOY, HAMSTER]

    def enter(self, room):
        self.room = room
        self.do(f'room {room}', 'step 600')
        self.ends = [self.do(f'room {room} {end}', 'step 5', 'room')['camera'][0] for end in (0, 1)]
        self.put_away()

    def put_away(self):
        for guest in 'Guest0', 'Guest1':
            self.dismiss(guest)
        for thing in 'LostToy', 'LostHamster':
            self.put(thing, 0, 0)

    def dismiss(self, guest):
        """Hidden where he sits, he would keep his place."""
        seat = self.get(guest)['path'].rpartition('/')[0]
        if seat and self.is_socket(seat):
            self.do(f'call {json.dumps(seat)} ZDSocket DiscardAll', 'step 5')
        self.do(f'call {guest} ZDECharacterController HideCharacter')

    def show(self, _, x):
        left, right = self.ends
        self.do(f'room {self.room} {min(max((x - left) / max(right - left, 0.01), 0), 1)}', 'step 1')

    # ---- what moves

    def press(self, path, pulls):
        """A tap on it, or a pull. Whoever opens it may be another than who shuts it."""
        things = {each['path']: each['at'] for each in self.do(f'touchables {self.room}') if each['at'] and 0 < each['at'][1] < 10}
        piece = '/'.join(path.split('/')[:-1]) + '/' if path.count('/') > 2 else path
        button = path if path in things else next((each for each in things if each.startswith(piece) and each.split('/')[-1] not in FEET), None)
        if not button:
            return False
        at = self.do(f'reach {button}')['at'] or things[button]      # somebody may stand before it
        self.do('touch 1 down world %s %s' % tuple(at), 'step 4')
        if pulls:
            for step in range(1, 6):
                self.do(f'touch 1 move world {at[0]} {at[1] - 0.3 * step}', 'step 2')
            at = at[0], at[1] - 1.5
        self.do('touch 1 up world %s %s' % tuple(at))
        return True

    def look(self):
        """The corners of all pictures, and of all that carries somebody."""
        carried = tuple(each['path'] + '/' for each in self.things(self.room) if each['carried'])
        seen = {each['path']: (tuple(each['from']), tuple(each['to'])) for each in self.do(f'pictures {self.room}')
                if each['picture'] and not (each['path'] + '/').startswith(carried)}
        for each in self.do(f'receivers {self.room}'):
            if each['at'] and '/Look/Sprites/' not in each['path'] and self.is_socket(each['path']):
                seen[f'{each["path"]} (place)'] = tuple(each['at']), tuple(each['at'])
        for each in self.do(f'surfaces {self.room}'):
            if '/Floor' not in each['path']:
                seen[f'{each["path"]} (top)'] = (each['from'][0], each['to'][1] + 0.2), (each['to'][0], each['to'][1] + 0.2)
        return {path: box for path, box in seen.items() if self.ends[0] - 9 < box[0][0] < self.ends[1] + 9 and box[1][1] > 0 and box[0][1] < 9}

    @cache
    def is_socket(self, path):
        return 'ZDSocket' in self.do(f'get {json.dumps(path)}')['components']

    def changes(self, before, after):
        return {path for path in before.keys() | after.keys()
                if path not in before or path not in after or max(map(math.dist, before[path], after[path])) > LEAST_WAY}

    def watch(self):
        """What moves by now, and how all has looked."""
        seen = [self.look()]
        for frames in 12, 31, 89, 80:
            self.do(f'step {frames}')
            seen.append(self.look())
        return seen, set().union(*map(self.changes, seen, seen[1:]))

    def moved(self, act):
        """All that moves then, and does not by itself, with its corners before and afterwards."""
        (*_, before), restless = self.watch()
        if not act():
            return {}
        seen, moving = self.watch()
        moving |= self.changes(before, seen[0])
        if self.do('room')['room'] != self.room:
            self.do(f'room {self.room}', 'step 100')
            return {}
        found = {path: [look[path] for look in (before, seen[-1]) if path in look] for path in moving - restless}
        is_large = lambda path, boxes: path.endswith(')') or any(min(high[i] - low[i] for i in (0, 1)) > LARGE for low, high in boxes)
        return {path: boxes for path, boxes in found.items() if boxes and is_large(path, boxes)}

    def spots(self, boxes):
        """What carries somebody there, and the thing itself: its middle and its foot."""
        is_inside = lambda at: any(all(low[i] - 0.1 < at[i] < high[i] + 0.1 for i in (0, 1)) for low, high in boxes)
        found = [([(a + b) / 2 for a, b in zip(*box)], path) for path, box in self.look().items() if path.endswith(')')]
        found = [(at, path) for at, path in found if is_inside(at)]
        found += [([(low[0] + high[0]) / 2, y], what) for low, high in boxes for y, what in ((low[1], 'its foot'), ((low[1] + high[1]) / 2, 'its middle'))]
        spots = []
        for at, what in found:
            if 0 < at[1] < 8.5 and all(math.dist(at, other) > APART for other, its in spots if (its[:3] == 'its') == (what[:3] == 'its')):
                spots.append((at, what))
        return spots

    # ---- who is put there

    def bring_in(self, thing, goal):
        """A finger takes it from the floor near there, and holds it over the goal."""
        if 'Guest' in thing:
            self.do(f'call {thing} ZDECharacterController ShowCharacter')
        for aside in -2.5, 2.5, -4, 4, 0:
            self.put(thing, goal[0] + aside, FEET[thing] + 0.1)
            self.do('step 20')
            self.show('', goal[0])
            if self.take(thing):
                self.bring(thing, goal)
                return True
        return False

    def take(self, thing):
        self.show('', self.get(thing)['position'][0])
        grip = self.do(f'reach {thing}')['at']
        return bool(grip) and self.lift(thing, '%s %s' % tuple(grip))

    def is_in_view(self, thing):
        found = self.get(thing)
        if not found['path'].startswith(f'{self.room}/'):
            return True                        # it has left by a door or a vehicle
        self.show('', found['position'][0])
        reach = self.do(f'reach {thing}')
        return reach['free'] >= LEAST or reach['movable'] and reach['behind'] != found['path'] and 0 < found['position'][1] < 10

    def fault(self, what):
        self.faults.append(f'{self.room}: {what}')

    def let_go(self, thing, goal):
        """The finger that holds a man points there; others hang there themselves. False: none gets it."""
        if not self.bring_in(thing, goal):
            return False
        if thing == 'Guest0':
            self.point(goal)
            self.do('step 10')
        self.release()
        return True

    def let_go_midway(self, thing, goal, act, frames):
        if not self.bring_in(thing, goal):
            return False
        act()
        self.do(f'step {frames}')
        self.release()
        return True

    def try_spot(self, goal, what, act, story):
        """All get there before it moves, and the toy also while it does."""
        story = f'let go at {goal[0]:.2f} {goal[1]:.2f} ({what}), {story}'
        for things in ('Guest0', 'Guest1'), ('LostHamster',), ('LostToy',):
            there = [thing for thing in things if self.let_go(thing, goal)]
            hidden = [thing for thing in there if not self.is_in_view(thing)]
            for thing in hidden:
                self.fault(f'{thing}, {story}: hidden in {self.where(thing)}')
            act()
            self.look_after([thing for thing in there if thing not in hidden], goal, act, story)
        for frames, above in MIDST:
            if self.let_go_midway('LostToy', [goal[0], goal[1] + above], act, frames):
                self.look_after(['LostToy'], goal, act, f'{story}, {frames} frames later')

    def look_after(self, things, goal, act, story):
        """It moves on until all have been seen. Each is taken off, and stands upright beside it."""
        hidden = things
        for turn in range(PRESSES):
            self.do(f'step {OVER}')
            hidden = [thing for thing in hidden if not self.is_in_view(thing)]
            if not hidden:
                break
            self.show('', goal[0])
            act()
        for thing in things:
            self.deeds += 1
            if thing in hidden:
                self.fault(f'{thing}, {story}, moved: hidden in {self.where(thing)}')
            elif self.take(thing):
                self.bring(thing, [self.finger[0] + 2, FEET[thing] + 1])
                self.release()
                angle = self.do(f'get {thing} Transform angles')[2] % 360
                if ASKEW < angle < 360 - ASKEW and '/Floor' in self.get(thing)['path']:
                    self.fault(f'{thing}, {story}, moved: stands askew by {angle:.0f}')
        self.put_away()

    def where(self, thing):
        found = self.get(thing)
        return '%s %.1f %.1f, behind %s' % (found['path'], *found['position'][:2], self.do(f'reach {thing}')['behind'])

    def buttons(self):
        """Ways to move something, and where."""
        for path, at in [(each['path'], each['at']) for each in self.props(self.room) if not each['carried']]:
            yield f'tapping {path}', at, lambda path=path: self.press(path, False)
            yield f'pulling {path}', at, lambda path=path: self.press(path, True)

    def seats(self):
        for each in self.do('receivers'):
            path, at = each['path'], each['at']
            if path.startswith(f'{self.room}/') and at and 0 < at[1] < 9 and any(fits.endswith(RIDER) for fits in each['fits']):
                components = self.get(path)['components']
                if 'ZDIdentifier' in components and 'ZDSocket' in components:
                    yield f'{RIDER} in {path}', at, lambda path=path, at=at: self.ride(path, at)

    def ride(self, path, at):
        """Nothing begins to rock until a finger lets somebody go there. A couch may hand him on to a place of its own."""
        furniture = '/'.join(path.split('/')[:3]) + '/'
        return self.get(RIDER)['path'].startswith(furniture) or self.let_go(RIDER, at) and self.get(RIDER)['path'].startswith(furniture)

    def try_room(self, room, every):
        """Of several buttons that move the same, one is tried."""
        self.enter(room)
        count, buttons, tried = 0, set(), set()
        for what, at, act in [*self.buttons(), *self.seats()]:
            button = what.split()[-1]
            if button in buttons:              # a tap has done it
                continue
            self.show('', at[0])
            moved = self.moved(act)
            if moved:
                buttons.add(button)
            if moved and RIDER in what or moved.keys() - tried:     # a horse rocks for its middle seat only
                tried |= moved.keys()
                boxes = sorted({box for its in moved.values() for box in its})
                for turn in '', ', and again' if RIDER not in what else ', and left':
                    if 'left' in turn:
                        self.dismiss(RIDER)
                        act = lambda: True
                    for goal, spot in self.spots(boxes):
                        count += 1
                        if count % every == 0:
                            self.try_spot(goal, spot, act, what + turn)
                    self.show('', at[0])
                    act()
                    self.do(f'step {OVER}')
            self.dismiss(RIDER)
        return count


def faults(program, scene, rooms, every):
    if not rooms:
        with tempfile.TemporaryDirectory(prefix='folded-') as root:
            survey = Play(program, scene, root)
            rooms = [room for room in survey.rooms() if room not in ('MainMenu', 'MinigameRoom')]
            survey.stop()
    for room in rooms:
        with tempfile.TemporaryDirectory(prefix='folded-') as root:
            walk = Walk(program, scene, root)
            count = 0
            try:
                count = walk.try_room(room, every)
                walk.stop()
            except Failed as failure:
                walk.game.process.kill()
                walk.faults.append(f'{room}: {failure}')
            print(f'{room}: {count} spots, {walk.deeds} things', *walk.faults, *walk.problems, sep='\n', flush=True)
            yield from walk.faults + walk.problems


if __name__ == '__main__':
    wanted = command_line()
    sys.exit(1 if list(faults(wanted.game, wanted.scene, wanted.rooms, wanted.every)) else 0)
