#!/usr/bin/env python3
"""What is thrown away comes home: binned.py GAME SCENE [--every N] [ROOM...]

Every thing of a room that fits the bin is carried by a finger to one in another room, with all that it holds. Let go beside
the bin it stays there. Thrown in, it is a minute later where it was or where one like it was, or beside that and can be
taken, or its spawner has it to hand it out again.
"""
import json
import math

from rooms import SCREENS, name, tell_faults

MINUTE = 3600                                  # frames
EMPTY = 'MainMenu', 'MinigameRoom', 'RuneCircle'       # nothing there, or in the whole location no bin
AT_WORK = 300                                  # what pours goes on where it was let go
NEAR = 0.1                                     # units: as it lay
BESIDE = 2.2
MOUTH, CLEAR = 0.5, 0.9                        # half of the widest mouth, and just beside it
CURTAINED = 'Ballroom/Saved/Stage/'            # comes home to the floor before it while the curtain is drawn
LEAST = 0.02                                   # square units: less of a thing is not found


def bin_beside(play, room):
    """A bin and its room, another one if there is one. None where the location has no bin."""
    bins = []
    for other in (path['path'].split('/')[0] for path in play.do('find /Saved') if path['path'].count('/') == 1):
        bins += [(each['at'], other) for each in play.do(f'receivers {other}')
                 if each['at'] and 'ZDETrash' in play.do(f'get {json.dumps(each["path"])}')['components']][:1]
    return next((each for each in bins if each[1] != room), bins[0] if bins else None)


def show(play, room, x):
    """Moves the camera as near to x as the room lets it."""
    left, right = (play.do(f'room {room} {end}')['camera'][0] for end in (0, 1))
    play.do(f'room {room} {min(max((x - left) / max(right - left, 0.01), 0), 1)}', 'step 1')


class Thing:
    """Its path changes with what it lies on, and others may have its name. Where a new one has taken its place, that is the
    nearest to its home."""

    def __init__(self, play, thing):
        self.play, self.path, self.name = play, thing['path'], name(thing)
        self.room, self.home = self.path.split('/')[0], play.do(f'get {json.dumps(self.path)}')['position'][:2]
        self.own = self.identifier(self.path)
        self.middle = [a - b for a, b in zip(thing['at'] or self.home, self.home)]

    def identifier(self, path):
        return self.play.do(f'get {json.dumps(path)} ZDIdentifier ID')

    def now(self):
        named = [(each, self.play.do(f'get {json.dumps(each["path"])}')['components']) for each in self.play.named(self.name)]
        named = [(self.identifier(each['path']) != self.own, math.dist(each['position'][:2], self.home), each['path'], each)
                 for each, components in named if {'ZDPhysics', 'ZDIdentifier'} <= set(components)]
        return min(named)[-1] if named else None

    def is_held(self, now):
        """Its holder may have moved. Clothes come before who wore them, and piles are not piled up again."""
        return now['path'].split('/')[-2] == self.path.split('/')[-2] or '/Look/' in self.path or '/Mannequin' in self.path

    def has_moved_up(self, now, things):
        """As rolls do in their tower: it lies where one like it was, and none of them lies there now."""
        alike = [each for each in things if each is not self and each.name.rstrip('0123456789') == self.name.rstrip('0123456789')]
        is_here = lambda spot: math.dist(now['position'][:2], spot[:2]) < NEAR
        return any(is_here(each.home) for each in alike) and not any(is_here(each.now()['position']) for each in alike if each.now())

    def free(self):
        """How much of it a finger gets, from anywhere in its room."""
        free = 0
        for place in SCREENS:
            self.play.look(self.room, place)
            reach = self.play.game.ask(f'reach {self.now()["path"]}')
            if reach['ok'] and (found := reach['result'])['seen'] + found['free']:
                free = max(free, found['free'] or found['movable'] and LEAST)
        return free

    def bring(self, bin, bin_room, aside=0):
        """A finger holds it with its middle over the bin, or so far beside. Answers where the finger is; none if it gets none of it."""
        for place in SCREENS:
            if not (now := self.now()) or '/' not in now['path']:   # as a drop that has fallen
                return None
            is_near = self.play.look(bin_room if now['path'].startswith(f'{bin_room}/') else self.room, place)
            reach = self.play.game.ask(f'reach {now["path"]}')
            at = reach['ok'] and reach['result']['at']
            if not at or not is_near(at):
                continue
            self.play.do(f'touch 0 down world {at[0]} {at[1]}', 'step 18', f'touch 0 move world {at[0]} {at[1] + 0.5}', 'step 3')
            if self.name in map(name, self.play.do('held')):
                show(self.play, bin_room, bin[0])
                at = [bin[i] + at[i] - now['position'][i] - self.middle[i] + (aside, 0)[i] for i in (0, 1)]
                self.play.do(f'touch 0 move world {at[0]} {at[1]}', 'step 10')
                return at
            self.release(at)
        return None

    def release(self, finger):
        self.play.do(f'touch 0 up world {finger[0]} {finger[1]}', 'step 30')

    def falls_in_beside(self, bin, bin_room):
        """Where neither the finger nor its own middle is over the mouth."""
        middle = self.play.do(f'room {bin_room} 0.5')['camera'][0]
        finger = self.bring(bin, bin_room, math.copysign(CLEAR, middle - bin[0]))
        if not finger:
            return False
        x = self.now()['position'][0]          # what is wide may not get that far, and a blower turns round in a finger
        spots = finger[0], x + self.middle[0], x - self.middle[0]
        self.release(finger)
        if '/' not in (self.now() or {'path': ''})['path']:
            self.play.do(f'step {AT_WORK}')
        now = self.now()
        return min(abs(x - bin[0]) for x in spots) > MOUTH and not (now and '/' in now['path'])

    def throw(self, bin, bin_room):
        """By a finger if one can take it, else as a machine does."""
        if finger := self.bring(bin, bin_room):
            self.release(finger)
        if (now := self.now()) and '/' in now['path']:   # in no finger's reach, or the bin's mouth is too narrow for it
            self.play.do(f'call {json.dumps(now["path"])} ZDDraggableObject DestroyMe')


def fits_bin(play, path):
    """Nobody throws away a doll or a pet, who find a seat."""
    draggable = play.do(f'get {json.dumps(path)} ZDDraggableObject')
    return draggable['canBeDestroyed'] and 'Default\\\\CharSitArea' not in json.dumps(draggable['socketTags'])


def faults(play, room, every):
    if room in EMPTY:
        return
    goal = bin_beside(play, room)
    if not goal:
        yield f'{play.scene} has no bin'
        return
    play.do(f'room {room} 0.5', 'step 60')
    things = [Thing(play, each) for each in play.things(room) if each['carried'] and each['at'] and 0 < each['at'][1] < 10 and
              fits_bin(play, each['path'])][::every]
    for each in things:
        if each.falls_in_beside(*goal):
            yield f'{each.path}, let go beside the bin, is thrown away'
        each.throw(*goal)
    play.do(f'room {room} 0.5', f'step {MINUTE}')
    print(f'{room}: {len(things)} things thrown away', flush=True)
    if not things:
        yield f'{room} has nothing to throw away'
    for each in things:
        now = each.now()
        if not now or '/' not in now['path']:
            yield f'{each.path} has not come home'
        elif '/Pool/' in now['path'] or (way := math.dist(now['position'][:2], each.home)) < NEAR:
            pass
        elif (way > BESIDE and not each.path.startswith(CURTAINED) and not each.is_held(now) and not each.has_moved_up(now, things)
              or each.free() < LEAST):
            yield f'{each.path} has come to {now["path"]}, {way:.1f} away, and a finger gets {each.free()} of it'


if __name__ == '__main__':
    tell_faults(faults)
