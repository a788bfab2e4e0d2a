#!/usr/bin/env python3
"""Every pile, shelf, plate, hook, mannequin and machine takes what it is for: pairs.py GAME SCENE [ROOM...]

Two different things that fit it are carried to each socket, and let go with their middle on its middle, or on that of one
of its hooks. Each is in it then, or was used up by it. Lifted, and let go where it was, it is in it again. Things lie
where the room has them; what cannot be reached is put on the floor first. Where a room has too few, other rooms lend
theirs. Seats, beds and hands are tried by places.py.
"""
import json
import math
import os
import re
import sys
import tempfile
from collections import Counter
from functools import cached_property

from rooms import Play, name
from run import Failed

OTHERS = re.compile(r'SitArea|CharStandArea|CharSleepArea|CharLeftHand|CharRightHand')
TRIES = 8                                      # things, until two have been let go
LIFTED = 0.8                                   # so high, before it goes anywhere
SAME = 0.25                                    # a finger that comes back so near has not moved it
TAPS = 3                                       # until a glass breaks
OPENERS = {'WizardBedRoom': 'Grotto/Purple'}   # a tap on it shows what else there is
SOWN = 'Soil'                                  # one thing grows there, and keeps off the next
# What fits and is refused all the same: how place and thing are called, and why.
BABIES = 'Baby/Figure|(Hugo|Otto|Pia|Poppy)/Look/Sprites'
REFUSED = (
    ('Gems$', 'LooseGem', 'a bowl takes back its own gems only'),
    ('FirePlace_Socket$', 'Plank', 'the plank makes fire, and does not burn'),
    ('FlaskHollow$', '', 'a flask that was filled there is full'),
    ('Corner/Dig$', 'FrontLeg', 'its hole is at the rim of the screen, too low for the finger that holds it'),
    ('RuneBeds/.*/Bed$', '', 'where a gem is gone the next one grows'),
    ('IceGate/Slots/', 'Emerald', 'it is too small'),
    ('JewelTree/', '.*Rune|Pebble', 'they are too large'),
    ('IceGate/(Queen|King)/', '', 'the two stand behind the ice'),
    ('MixingBowl/Board$', '', 'it is for the dishes that are done; what is let go there stands on the counter'),
    ('Skeleton/Gaps$', '', 'bones are washed first'),
    ('Reels/Can/Inside$', '', 'its cap is on'),
    ('Crockery$', 'BerryJuice', 'over the bowl that stands there it pours'),
    ('ShedTap/Spout$', '', 'a hose stays on its tap'),
    (f'^(?!.*({BABIES})).*/Outfit$', 'Romper', 'clothes have sizes'),
    (f'({BABIES})/Outfit$', '(?!Romper)', 'clothes have sizes'),
    ('BreadOven/Rack$', '(?!.*([Tt]ray|meat))', 'it bakes trays and roasts meat'),
    ('(Chipmunk|Hedgehog)/.*/Back$', 'Glade|Clover|Acorn', 'what they eat goes to the mouth beside it'),
    ('Basket/Seat/[^/]+/Look/Sprites/Neck$', '', 'a pet sleeps there, and its collar would not be seen'),
    ('Bookcase/Row$', 'TealBook', 'it carries two others, and there is room for two'),
)


def sort(thing):
    return thing[0].rstrip('0123456789')


class Walk(Play):
    refused = REFUSED

    def __init__(self, program, scene, root):
        super().__init__(program, scene, root)
        self.faults, self.deeds, self.tried, self.homes = [], 0, 0, {}

    def get(self, thing, component=''):
        return self.do(f'get {json.dumps(thing)} {component}')

    def fault(self, what, thing, place):
        self.faults.append(f'{place}: {thing[0]} {what}, it is {self.path(thing)}')

    # ---- things: a name and an identifier, as their paths change

    def find(self, thing):
        """How the driver finds it now, or None when it is gone."""
        called, identifier = thing
        for path in [each['path'] for each in self.named(called)]:
            answer = self.game.ask(f'get {json.dumps(path)} ZDIdentifier ID')
            if answer['ok'] and answer['result'] == identifier:
                return path
        return None

    def path(self, thing):
        found = self.find(thing)
        return found and self.get(found)['path']

    def known(self, paths):
        """Each thing and the places that it fits: whether it only senses them."""
        for path in dict.fromkeys(paths):
            count = sum(each['path'] == path for each in self.do(f'find {path}'))
            for number in range(1, count + 1):
                each = f'{path}#{number}' if count > 1 else path
                tags = {tag['socketTag']['name']: tag['onlyDetectHover'] for tag in reversed(self.get(each, 'ZDDraggableObject socketTags'))}
                yield (name({'path': path}), self.get(each, 'ZDIdentifier ID')), tags

    @cached_property
    def lent(self):
        """What can be carried in the other rooms."""
        rooms = [room for room in self.rooms() if room != self.room]
        return list(self.known([each['path'] for room in rooms for each in self.things(room) if each['carried']]))

    def candidates(self, place, kind):
        """Things that fit, different ones first; then what the room has none of."""
        own = list(self.known(place['fits']))
        yield from self.choose(own, place, kind)
        sorts = {sort(thing) for thing, _ in own}
        yield from self.choose([each for each in self.lent if kind in each[1] and sort(each[0]) not in sorts], place, kind)

    def choose(self, known, place, kind):
        """Not what is alive, nor what only senses such a place."""
        sorts = {}
        for thing, tags in known:
            refused = any(re.search(end, place['path']) and re.match(called, thing[0]) for end, called, _ in self.refused)
            if not refused and not tags.get(kind) and not any('SitArea' in tag for tag in tags):
                sorts.setdefault(sort(thing), []).append(thing)
        return [things[i] for i in range(TRIES) for things in sorts.values() if i < len(things)][:TRIES]

    # ---- fingers

    def look_at(self, x):
        left, right = self.ends
        self.do(f'room {self.room} {min(max((x - left) / max(right - left, 0.01), 0), 1)}', 'step 1')

    def move(self, goal):
        start, self.finger = self.finger, goal
        for step in range(1, 5):
            self.do('touch 0 move world %s %s' % tuple(a + (b - a) * step / 4 for a, b in zip(start, goal)), 'step 1')

    def release(self):
        self.do('touch 0 up world %s %s' % tuple(self.finger), 'step 90')

    def lift(self, thing):
        """A finger takes it where it is seen; False when something hides it."""
        found = self.find(thing)
        if not found or not self.get(found)['active'] or not self.get(found)['path'].startswith(f'{self.room}/'):
            return False
        self.look_at(self.get(found)['position'][0])
        found = self.find(thing)               # it may just have walked out of its burrow
        grip = found and self.do(f'reach {found}')['at']
        if not grip:
            return False
        self.finger = grip
        self.do('touch 0 down world %s %s' % tuple(grip), 'step 20')
        self.move([grip[0], grip[1] + LIFTED])
        found = self.find(thing)
        if found and self.get(found, 'ZDDraggableObject isMoving'):
            return True
        self.release()
        return False

    def take_out(self, thing):
        holder = self.path(thing).rpartition('/')[0]
        if holder and self.game.ask(f'get {json.dumps(holder)} ZDSocket')['ok']:
            self.do(f'call {json.dumps(holder)} ZDSocket DiscardAll', 'step 60')
        found = self.find(thing)
        if found and 'ZDEStackable' in self.get(found)['components']:  # else its pile would go on counting it
            self.do(f'call {json.dumps(found)} ZDEStackable LeavePile')

    def put_away(self, thing):
        """Back to where it lay at first."""
        if self.find(thing):
            self.take_out(thing)
            found = json.dumps(self.find(thing))
            if thing in self.homes:
                self.do(f'set {found} ZDDraggableObject startXPos {self.homes[thing]}')
            self.do(f'call {found} ZDDraggableObject ResetToInitialPosition true', 'step 60')

    def lies_at(self, place, thing):
        self.look_at(place['at'][0])
        found, goal = self.find(thing), self.goal(place, thing)
        return found and goal and self.get(found)['active'] and math.dist(self.middle(found), goal) < SAME

    def fetch(self, thing, place):
        """The same, from the floor near there when it lies hidden, or where it is to go: let go there it would only stay."""
        x = place['at'][0]
        if not self.lies_at(place, thing) and self.lift(thing):
            return True
        found = self.find(thing)
        if not found or not self.get(found)['active']:
            return False
        self.take_out(thing)
        self.homes.setdefault(thing, self.get(self.find(thing), 'ZDDraggableObject startXPos'))
        between = 0.8 * (len(self.homes) % 3 - 1)          # clothes that lie on each other are a pile, which nobody wears
        for aside in -2, 2, -4, 4:
            place = min(max(x + aside + between, self.ends[0] - 5), self.ends[1] + 5)
            found = json.dumps(self.find(thing))
            self.do(f'set {found} ZDDraggableObject startXPos {place}',
                    f'call {found} ZDDraggableObject ResetToInitialPosition false', 'step 70')
            if self.lift(thing):
                return True
        return False

    def middle(self, found):
        """Of its picture; its own place while that is out of view."""
        return self.game.place(json.dumps(found)) if self.get(found)['screen'] else self.position(found)

    def position(self, found):
        return self.get(found)['position'][:2]

    def bring(self, thing, goal, where):
        found = self.find(thing)
        self.move([goal[0] - 0.05, goal[1]])
        before = where(found)
        self.move(goal)
        if where(found) == before:             # it has jumped there by itself
            return
        for _ in range(12):                    # the room may slide on for a while
            at = where(found)
            if math.dist(at, goal) > 0.02:
                self.move([self.finger[i] + goal[i] - at[i] for i in (0, 1)])
                if where(found) == at:         # it stays in view, and so does a finger
                    self.move(goal)
                    break
                continue
            self.do('step 10')
            if math.dist(where(found), goal) < 0.05:
                break

    # ---- places

    def place(self, path):
        return next(each for each in self.do(f'receivers {self.room}') if each['path'] == path)

    def goal(self, place, thing):
        """The middle of the place, or of the first free one of its hooks; None when there is none for that thing."""
        depth = place['path'].count('/') + 1
        below = [each for each in self.do(f'find {place["path"]}/') if each['active']]
        count = Counter(each['path'] for each in below)
        hooks, has_hooks = [], False
        for each in below:
            kinds = [kind for kind in self.get(each['path'])['components'] if kind.endswith('Target')] \
                if each['path'].count('/') == depth and count[each['path']] == 1 else []
            has_hooks |= bool(kinds)
            if not kinds or kinds[0] == 'ZDSimpleSensitiveTarget' and \
                    self.get(each['path'], 'ZDSimpleSensitiveTarget ID')['ObjectID'] != thing[1]:
                continue
            is_taken = any(path.startswith(f'{each["path"]}/') and path.count('/') == depth + 1 and count[path] == 1
                           and 'ZDDraggableObject' in self.get(path)['components'] for path in count)
            hooks.append((is_taken, each['position'][:2]))
        return min(hooks)[1] if hooks else None if has_hooks else place['at']

    def took(self, thing, path):
        """It is in it, or in a place of the same kind beside it; or it was used up."""
        now = self.path(thing)
        holder = now.rpartition('/')[0] if now else ''
        if f'{path}/' in f'{now}':
            return True
        if holder.split('/')[:3] == path.split('/')[:3]:
            answer = self.game.ask(f'get {json.dumps(holder)} ZDSocket socketTag')
            if answer['ok'] and answer['result'] == self.get(path, 'ZDSocket socketTag'):
                return True
        return any(each['path'] == path and each['event'] == 'OnReceivedObject' for each in self.do('events'))

    def give(self, thing, path):
        """Carries it there; answers whether it was taken, or None when the place has shut."""
        self.look_at(self.get(path)['position'][0])
        place = self.place(path)
        goal = self.goal(place, thing) if place['at'] else None
        if not goal:
            self.release()
            return None
        self.bring(thing, goal, self.middle)
        self.do('events')
        self.release()
        if self.took(thing, path):
            return True
        self.put_away(thing)                   # a tap opens a door in front of it, or a bag around it
        self.look_at(goal[0])
        self.do('tap %s %s' % tuple(goal))
        self.do('step 90')
        return False

    def break_open(self, case, thing):
        """Taps the glass until a finger gets what is behind it."""
        for _ in range(TAPS):
            self.do(f'tap {case}', 'step 30')
            if self.lift(thing):
                return True
        return False

    def put_back(self, thing, path):
        if not self.lift(thing):
            found = self.find(thing)
            reach = found and self.do(f'reach {found}')
            if not reach or not reach['behind'] or reach['movable'] or '/Look/Sprites/' in path \
                    or reach['behind'].startswith(f'{path}/'):           # its own sheets, or the pile that it lies on
                return
            if not self.break_open(reach['behind'], thing):
                self.fault(f'cannot be taken out, behind {reach["behind"]}', thing, path)
                return
        self.deeds += 1
        self.move([self.finger[0], self.finger[1] - LIFTED])   # what leant there stands upright in the finger
        for _ in range(20):                    # a machine may still be at work
            if self.place(path)['at']:
                break
            self.do('step 30')
        self.release()
        if f'{path}/' not in f'{self.path(thing)}':
            self.fault('is not put back', thing, path)

    def make_room(self, path, limit):
        if 0 < limit <= self.do(f'call {json.dumps(path)} ZDSocket Count'):
            self.do(f'call {json.dumps(path)} ZDSocket DiscardAll', 'step 60')

    def try_place(self, place):
        path, socket, given = place['path'], self.get(place['path'], 'ZDSocket'), 0
        kind, limit = socket['socketTag']['name'], socket['maxAcceptedItems']
        if OTHERS.search(kind) or not limit:
            return
        self.do(f'listen {json.dumps(path)} ZDSocket')
        for thing in self.candidates(place, kind):
            if given == 2 or given and path.endswith(SOWN) or not self.place(path)['at']:
                break
            self.make_room(path, limit)
            if not self.goal(place, thing) or not self.fetch(thing, place):
                continue
            answer = self.give(thing, path)
            if answer is None:
                break
            given += 1
            self.deeds += 1
            self.tried += given == 1
            if not answer:
                self.make_room(path, limit)    # something was behind its door
                answer = self.fetch(thing, place) and self.give(thing, path)
            if not answer:
                self.fault('is not taken', thing, path)
            elif f'{path}/' in f'{self.path(thing)}':
                self.put_back(thing, path)
            self.put_away(thing)

    def try_room(self, room):
        self.room = room
        self.do(f'room {room}', 'step 600')    # until the balloon has landed
        self.ends = [self.do(f'room {room} {end}', 'step 5', 'room')['camera'][0] for end in (0, 1)]
        if opener := OPENERS.get(room):
            self.look_at(self.get(opener)['position'][0])
            self.do(f'tap {opener}', 'step 300')
        paths = [each['path'] for each in self.do(f'receivers {room}') if each['at']]
        # Who is dressed last leaves no clothes in front of the others.
        for path in sorted(paths, key=lambda path: '/Look/Sprites/' in path):
            place = next((each for each in self.do(f'receivers {room}') if each['path'] == path), None)
            if place and place['at'] and 0 < place['at'][1] < 10 and 'ZDSocket' in self.get(path)['components']:
                self.try_place(place)


def faults(program, scene, rooms, kind=Walk):
    """Each room by itself: what was carried about in one is in nobody's way in the next."""
    deeds = 0
    while rooms is None or rooms:
        with tempfile.TemporaryDirectory(prefix='pairs-') as root:
            walk = kind(program, scene, root)
            rooms = rooms or [room for room in walk.rooms() if room not in ('MainMenu', 'MinigameRoom')]
            room = rooms.pop(0)
            try:
                walk.try_room(room)
                walk.stop()
            except Failed as failure:
                walk.game.process.kill()
                walk.faults.append(f'{room}: {failure}')
            deeds += walk.deeds
            print(f'{room}: {walk.deeds} things let go in {walk.tried} places', *walk.faults, *walk.problems, sep='\n', flush=True)
            yield from walk.faults + walk.problems
    if not deeds:
        yield 'nothing was let go'


if __name__ == '__main__':
    sys.exit(1 if list(faults(os.path.abspath(sys.argv[1]), sys.argv[2], sys.argv[3:] or None)) else 0)
