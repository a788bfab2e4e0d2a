#!/usr/bin/env python3
"""Every place takes what it is for: places.py GAME SCENE [ROOM...]

A grown-up and a child are let go on each seat and bed, at its left, middle and right, by the lap and feet first, and with
the finger that holds them by the face right on a seat; beside.py lets them join a friend there. In Living the family is
given all that lies on the floor, hand by hand. What is let go before something shut, such as a bag or a drawer, is seen. A
shut door opens for what an open one takes in, and for nothing else. Then a crowd takes all seats of a room at once, and
everybody is given a berry into each hand that one sees.
"""
import json
import math
import os
import sys
import tempfile

from rooms import Play, add_things

DOLLS = {'Sam': ('Men', 1.33), 'Ben': ('Boys', 0.75)}  # their button, and how far their feet are below the middle
SIDES = 0, -0.6, 0.6
CHOOSY = ('Spotlight',                         # behind the curtain, until a tap on its rope
          'Corners/Toilet/Seat', 'Corners/Waterfall/Place',  # behind the grotto's slab, until a crystal chooses one
          'IceGate/Queen', 'IceGate/King',     # behind the ice, until it breaks
          'Counter/Top', 'Basket/Inside',      # for goods, in the animal store
          'YellowBasket/Seat', 'RedBasket/Seat')             # for pets
TOO_SMALL = 'TeenBed/Pillow',                  # for adults
TIGHT = 'Bedroom/Saved/Wardrobe/RightDoor', 'BroughtPlank'  # opens for it, but it is as large as the door, and falls out again
WHOLE = 2                                      # bites left but one
BERRY = {'blueprint': 'Carried', 'name': 'Berry', 'picture': 'food-strawberry', 'set': {'ZDDraggableObject.canBeDestroyed': False},
         'sockets': [{'socketTag': ['Default\\CharLeftHand']}, {'socketTag': ['Default\\CharRightHand']}]}
# One finds room nearly everywhere, one only in a cupboard, one is wanted by whoever lives behind the door, and one is too large.
BROUGHT = [BERRY,
           {'blueprint': 'Carried', 'name': 'BroughtCup', 'picture': 'bathroom-mug', 'sockets': BERRY['sockets']},
           {'blueprint': 'Cupcake', 'name': 'BroughtCake'},
           {'blueprint': 'Carried', 'name': 'BroughtPlank', 'picture': 'bedroom-wardrobe-door'}]
CROWD = [{'blueprint': body, 'name': f'Guest{number}', 'number': 900 + number,
          'set': {'ZDECharacterController.addToMenu': False}}     # else the shelf takes them out of other rooms
         for number, body in enumerate(('DollMan', 'DollBoy', 'DollWoman', 'DollTeenGirl') * 4)]


class Walk(Play):
    luggage = BROUGHT

    def __init__(self, program, scene, root, options=()):
        if scene != 'Home':                    # its dolls then wait on the shelf of the others
            home = Play(program, 'Home', root)
            home.do('room Living', 'pause')        # a child who has only seen the title leaves nothing behind
            home.stop()
        guests = os.path.join(root, 'guests')
        os.mkdir(guests)
        add_things(scene, guests, *self.luggage, *CROWD)
        super().__init__(program, scene, root, ['--more-content', guests, *options])
        self.faults, self.deeds = [], 0

    def get(self, thing, component=''):
        return self.do(f'get {json.dumps(thing)} {component}')

    def paths(self, thing):
        return [each['path'] for each in self.do(f'find {thing}') if each['path'].split('/')[-1] == thing]

    def show(self, room, x):
        """Moves the camera as near to x as the room lets it."""
        left, right = (self.do(f'room {room} {end}')['camera'][0] for end in (0, 1))
        self.do(f'room {room} {min(max((x - left) / max(right - left, 0.01), 0), 1)}', 'step 1')

    def grab(self, thing, grip):
        """Puts a finger on the grip; answers whether the thing follows at once, which on the shelf it does not."""
        x, y = self.game.place(grip)
        # Only a finger that moves lifts it, and what leaves a hand takes a moment to its full size.
        self.do(f'touch 0 down world {x} {y}', 'step 3', f'touch 0 move world {x} {y + 0.5}', 'step 18')
        before = self.get(thing)['position'][1]
        self.finger = [x, y + 1]
        self.do(f'touch 0 move world {x} {y + 1}', 'step 3')
        return self.get(thing)['position'][1] - before > 0.2

    def lift(self, thing, grip):
        follows = self.grab(thing, grip)
        if not follows:
            self.release()
        return follows

    def point(self, goal):
        start, self.finger = self.finger, goal
        for step in range(1, 5):
            self.do('touch 0 move world %s %s' % tuple(a + (b - a) * step / 4 for a, b in zip(start, goal)), 'step 1')

    def bring(self, thing, goal):
        """The thing itself comes to the goal, wherever the finger holds it."""
        for _ in range(12):
            at = self.get(thing)['position'][:2]
            if math.dist(at, goal) < 0.02:
                break
            self.point([self.finger[i] + goal[i] - at[i] for i in (0, 1)])
        self.do('step 3')

    def release(self):
        self.do('touch 0 up world %s %s' % tuple(self.finger), 'step 60')

    def fetch(self, doll, room):
        """Takes the doll off the shelf, to the front of the room."""
        group, feet = DOLLS[doll]
        self.do(f'room {room} 0.5', 'step 150')
        if self.get(doll)['path'].startswith(room + '/') and self.get(doll)['screen']:
            return
        self.do('tap DollsButton', 'step 60')
        if not self.get(f'Groups/{group}')['screen']:
            self.do('tap DollsButton', 'step 60')
        self.do(f'tap Groups/{group}', 'step 90')
        self.grab(doll, f'{doll}/Look/Sprites/Head')
        self.do('step 20')
        self.bring(doll, [self.do('room')['camera'][0], feet + 0.3])
        self.release()
        self.do(f'tap Groups/{group}', 'step 90')

    def places(self, room, doll):
        path = self.get(doll)['path']
        return [each['path'] for each in self.do(f'receivers {room}')
                if path in each['fits'] and each['at'] and not each['path'].endswith(CHOOSY + (TOO_SMALL if doll == 'Sam' else ()))]

    def expect(self, thing, place, what):
        """The place is the end of a path: its wearer may have moved."""
        self.deeds += 1
        paths = self.paths(thing)
        if not any(f'{place}/' in path for path in paths):
            self.faults.append(f'{what}: it is {paths}')

    def others(self, room, doll):
        """The names of the dolls beside this one."""
        heads = [each['path'] for each in self.do('find /Look/Sprites/Head') if each['path'].endswith('Sprites/Head')]
        names = {path.split('/')[-4] for path in heads if path.startswith(room + '/')} - {doll}
        return [name for name in sorted(names) if 'ZDECharacterController' in self.get(name)['components'] and 'Guest' not in name]

    def clear(self, room, place):
        """Nobody is there, nor anywhere else in view. Dolls come off the shelf to where they were, once that is in view."""
        self.show(room, self.get(place)['position'][0])
        self.do('step 60', f'call "{place}" ZDSocket DiscardAll', 'step 60')
        for doll in self.others(room, ''):
            self.do(f'call {doll} ZDECharacterController HideCharacter')

    def seat(self, room, doll):
        self.fetch(doll, room)
        if not self.get(doll)['path'].startswith(room + '/'):
            self.faults.append(f'no finger brings {doll} into {room}')
        others = self.others(room, doll)       # put off their seats, they would stand before them
        for other in others:
            self.do(f'call {other} ZDECharacterController HideCharacter')
        self.try_places(room, doll)
        for other in others:
            self.do(f'call {other} ZDECharacterController ShowCharacter')

    def try_places(self, room, doll):
        places, before, seats = 0, self.deeds, self.places(room, doll)
        for place in seats:
            socket, components = self.get(place, 'ZDSocket'), self.get(place)['components']
            if not socket['maxAcceptedItems'] or 'ZDEAllowCharacter' in components:
                continue
            places += 1
            seat = self.get(doll)['path'].rpartition('/')[0]   # while somebody rides a unicorn, its other place rocks, too
            for taken in [place] + [seat] * ('ZDSocket' in self.get(seat)['components']):
                self.do(f'call {json.dumps(taken)} ZDSocket DiscardAll')
            self.do('step 60')
            x, y = self.get(place)['position'][:2]
            furniture = '/'.join(place.split('/')[:3])
            kind, feet = json.dumps(socket['socketTag']), DOLLS[doll][1]
            if 'Stand' in kind and not socket['GoToAnchorY']:  # the steps of the jumping game, all along the region
                y = next(each['at'][1] for each in self.do(f'receivers {room}') if each['path'] == place)
            heights = (feet, feet + 0.3) if 'Stand' in kind else (-0.7, feet - 0.7) if 'Sleep' in kind else (0, feet)
            ways = [(aside, height) for aside in SIDES for height in heights]
            for aside, height in ways + [(0, None)] * ('SitArea' in kind):
                self.show(room, self.get(doll)['position'][0])
                if not self.get(doll)['screen'] or not self.lift(doll, f'{doll}/Look/Sprites/Head'):
                    self.fetch(doll, room)     # a wheel has turned it away, or somebody fell in front of it
                    continue
                self.show(room, x)
                goal = [x + aside, y + (height or 0)]
                if height is None:
                    self.point(goal)
                else:
                    self.bring(doll, goal)
                self.release()
                # A bed may hand it on to a place of its own. Between two steps the nearer one is right.
                seat = self.get(doll)['path'].rpartition('/')[0]
                is_nearer = seat in seats and math.dist(self.get(seat)['position'][:2], goal) < math.dist([x, y], goal)
                self.expect(doll, seat if is_nearer else furniture, f'{doll} at {aside}, {height} of {place}')
        if self.deeds - before < places:
            self.faults.append(f'a finger gets {doll} only {self.deeds - before} times to the {places} places of {room}')

    def stay_before_shut(self, room):
        """Nothing gets into a place that isn't there, nor behind it."""
        self.do(f'room {room} 0.5', 'step 60')
        tried = set()
        for socket in self.do(f'receivers {room}'):
            if socket['at'] or socket['path'] not in self.paths(socket['path'].split('/')[-1]):
                continue
            at = tuple(self.get(socket['path'])['position'][:2])
            if at in tried or not 0 < at[1] < 9:
                continue
            tried.add(at)
            for thing in (path.split('/')[-1] for path in socket['fits'] if path.count('/') == 3):     # it lies about
                if len(self.paths(thing)) != 1 or 'ZDECharacterController' in self.get(thing)['components']:
                    continue
                self.show(room, self.get(thing)['position'][0])
                if not self.get(thing)['screen'] or not self.lift(thing, thing):
                    continue
                self.show(room, at[0])
                self.point(at)
                self.release()
                self.deeds += 1
                # Who looks out of the drawer may eat it: then it is gone, or in no room until it grows again.
                is_there = self.paths(thing) and '/' in self.get(thing)['path'] and math.dist(self.get(thing)['position'][:2], at) < 3
                reach = self.do(f'reach {thing}') if is_there else {'seen': 1}
                if not reach['seen'] and not reach['movable']:
                    self.faults.append(f'{thing}, let go before {socket["path"]}: it is in {self.paths(thing)}')
                if is_there:                   # a pet on a couch would keep everybody off it
                    self.take_out(thing)
                break

    def doors(self, room):
        """All that is shut and may open, and where one sees it."""
        places = {each['path']: each['at'] for kind in ('touchables', 'receivers') for each in self.do(f'{kind} {room}') if each['at']}
        for path in [each['path'] for each in self.do(f'find {room}/') if each['path'] in places]:
            if 0 < places[path][1] < 9 and 'ShutDoor' in self.get(path)['components'] and not self.is_open(path):
                yield path, places[path]

    def is_open(self, door):
        """What has nothing behind it that shows is gone while it is open, or folded up."""
        inside = self.get(door, 'ShutDoor inside')
        if inside:
            return self.get(inside)['active']
        return not self.get(door)['active'] or not any(each['path'] == door and each['at'] for each in self.do(f'receivers {door}'))

    def bring_before(self, thing, at):
        """Lets go of it there at once. False when no finger gets it."""
        for aside in -2.5, 2.5, -4, 4, 0:      # something may stand in front of it
            self.put(thing, at[0] + aside, 0.3)
            self.do('step 20')
            self.show(self.room, at[0] + aside)
            grip = self.do(f'reach {thing}')['at']
            if grip and self.lift(thing, '%s %s' % tuple(grip)):
                self.show(self.room, at[0])
                self.point(at)
                self.release()
                self.do('step 120')
                return True
        return False

    def is_taken(self, thing):
        """It lies behind the door, or has been bitten."""
        found = self.game.ask(f'get {thing}')
        bites = self.game.ask(f'get {thing} ZDEFoodItem currentState')
        return not found['ok'] or '/Floor' not in found['result']['path'] or bites['ok'] and bites['result'] != WHOLE

    def tap_door(self, door, at):
        """Where one sees it now."""
        self.show(self.room, at[0])
        reach = self.game.ask(f'reach {door}')
        self.do('tap %s %s' % tuple(reach['ok'] and reach['result']['at'] or at), 'step 90')

    def try_doors(self, room):
        """What an open door takes in, a shut one opens for. For all else it stays shut."""
        self.room = room
        self.do(f'room {room} 0.5', 'step 60')
        for door, at in list(self.doors(room)):
            for thing in (each['name'] for each in BROUGHT):
                for _ in range(9):             # somebody has looked out, and goes in again
                    if not self.is_open(door):
                        break
                    self.tap_door(door, at)
                if self.is_open(door) or not self.bring_before(thing, at):
                    continue
                self.deeds += 1
                is_open, is_taken = self.is_open(door), self.is_taken(thing)
                if is_open and not is_taken and (door, thing) != TIGHT:
                    self.faults.append(f'{door} opens for {thing}, and has no room for it: {self.paths(thing)}')
                if not is_open and not is_taken:
                    self.tap_door(door, at)
                    if self.is_open(door) and self.bring_before(thing, at) and self.is_open(door) and self.is_taken(thing):
                        self.faults.append(f'{door} stays shut for {thing}, and has room for it: {self.paths(thing)}')
                if self.game.ask(f'get {thing} ZDEFoodItem')['ok']:
                    self.do(f'set {thing} ZDEFoodItem currentState {WHOLE}')
                self.put(thing, at[0], 0.3)    # out of there, or it would be a part of the furniture, wherever it is
                self.do('step 20')
                self.put(thing, at[0] + 6, 0.3)    # and aside; what lies in no room comes back to the middle of this one

    def give(self, room, people):
        """Everything on the floor to each of them, in either hand, and away again."""
        self.do(f'room {room} 0.5', 'step 60')
        hands = {each['path']: each['fits'] for each in self.do(f'receivers {room}')
                 if each['path'].endswith(('/LeftHand', '/RightHand')) and each['path'].split('/')[-4] in people}
        for hand, fits in hands.items():
            for thing in (path.split('/')[-1] for path in fits if '/Floor/' in path and path.count('/') == 3):
                home = self.get(thing)['position'][:2]
                self.show(room, home[0])
                if not self.lift(thing, thing):
                    continue                   # another one lies on it
                goal = self.get(hand)['position'][:2]
                self.show(room, goal[0])
                self.point(goal)               # the finger decides between two hands
                self.do('step 3')
                self.release()
                self.expect(thing, hand, f'{thing}, given to {hand}')
                if not self.lift(thing, thing):
                    self.faults.append(f'{thing} cannot be taken from {hand}')
                    continue
                self.show(room, home[0])
                self.bring(thing, home)
                self.release()

    def put(self, thing, x, y, socket=-1):
        """Without a finger: into the socket with that identifier, or else to the ground there."""
        self.do(f'set {thing} ZDDraggableObject startXPos {x}', f'set {thing} ZDDraggableObject startYPos {y}',
                f'set {thing} ZDDraggableObject startSocket {socket}', f'call {thing} ZDDraggableObject ResetToInitialPosition true')

    def take_out(self, thing):
        seat = self.get(thing)['path'].rpartition('/')[0]
        if seat and 'ZDSocket' in self.get(seat)['components']:
            self.do(f'call {json.dumps(seat)} ZDSocket DiscardAll')

    def crowd(self, room):
        """All places are taken, and each hand that one sees there takes a berry."""
        self.do(f'room {room} 0.5', 'step 60')
        others = self.others(room, '')
        for other in others:
            self.do(f'call {other} ZDECharacterController HideCharacter')
        places = [each for each in self.do('receivers') if each['path'].startswith(room + '/') and each['at']
                  and any(path.endswith('Guest0') for path in each['fits']) and not each['path'].endswith(CHOOSY)]
        places = [each['path'] for each in sorted(places, key=lambda each: each['at'])
                  if {'ZDIdentifier', 'ZDEAllowCharacter'} & set(self.get(each['path'])['components']) == {'ZDIdentifier'}   # none for babies alone
                  and 'Sleep' not in self.get(each['path'], 'ZDSocket socketTag')['name']]
        for first in range(0, len(places), len(CROWD)):
            guests = {f'Guest{number}': place for number, place in enumerate(places[first:first + len(CROWD)])}
            for guest, place in guests.items():
                seat = self.get(place, 'ZDIdentifier ID')
                self.do(f'call {json.dumps(place)} ZDSocket DiscardAll')
                self.do(f'call {guest} ZDECharacterController ShowCharacter')
                self.put(guest, *self.get(place)['position'][:2], seat)
            self.do('step 60')
            furniture = {place.rsplit('/', 1)[0] for place in guests.values()}
            for thing in self.things(room):        # a newspaper on the bench may hide a hand, and then the other one is meant
                if thing['carried'] and thing['at'] and thing['path'].rsplit('/', 1)[0] in furniture and thing['path'].split('/')[-1] not in guests:
                    self.put(thing['path'], thing['at'][0], 0.3)
            for guest, place in guests.items():
                for side in 'LeftHand', 'RightHand':
                    if self.get(guest)['path'].endswith(f'{place}/{guest}'):  # else its vehicle has left
                        self.give_berry(room, f'{place}/{guest}', side)
            for guest in guests:
                self.take_out(guest)
                self.do(f'call {guest} ZDECharacterController HideCharacter')
        for other in others:
            self.do(f'call {other} ZDECharacterController ShowCharacter')

    def give_berry(self, room, guest, side):
        hand = f'{guest}/Look/Sprites/{side}'
        self.show(room, self.get(hand)['position'][0])
        self.do('step 10')                     # what rocks has begun anew
        x, y = self.get(hand)['position'][:2]
        self.do('step 7')
        seen = self.get(hand)
        if not self.is_taking(room, seen['path']) or seen['position'][:2] != [x, y]:
            return                             # hands stay empty in the hammock and on the big wheel; or it is on its way
        if not (self.do(f'reach {hand}')['behind'] or guest).startswith(guest):
            return                             # a neighbour sits before it
        view = self.do('room')
        for aside in 0, -2, 2, -4, 4:          # something may stand in front of it
            self.put('Berry', view['camera'][0] + aside, 0.3)
            self.do('step 30')
            if self.do('reach Berry')['free'] and self.lift('Berry', 'Berry'):
                break
        else:
            self.faults.append(f'no berry for {hand}')
            return
        self.bring('Berry', [x, y])
        self.finger = [x, y]                   # which decides between two hands
        self.do(f'touch 0 move world {x} {y}', 'step 5')
        self.release()
        self.expect('Berry', hand, f'Berry, given to {hand}')
        self.do(f'call {hand} ZDSocket DiscardAll')


def faults(program, scene, rooms):
    with tempfile.TemporaryDirectory(prefix='places-') as root:
        walk = Walk(program, scene, root)
        rooms = rooms or [room for room in walk.rooms() if room not in ('MainMenu', 'MinigameRoom')]
        if 'Living' in rooms:
            walk.give('Living', ('Sam', 'Mia', 'Nora', 'Ben'))
        for room in rooms:
            walk.stay_before_shut(room)
            walk.try_doors(room)
            walk.crowd(room)
        for doll in DOLLS:
            for room in rooms:
                walk.seat(room, doll)
        walk.stop()
        print(f'{scene}: {walk.deeds} things and dolls let go, {len(walk.faults)} of them in vain')
        return walk.faults + walk.problems + ([] if walk.deeds else ['nothing was let go'])


if __name__ == '__main__':
    found = faults(os.path.abspath(sys.argv[1]), sys.argv[2], sys.argv[3:])
    print(*found, sep='\n')
    sys.exit(1 if found else 0)
