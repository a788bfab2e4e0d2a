#!/usr/bin/env python3
"""Every hand takes what a finger brings to it: hands.py GAME SCENE [ROOM...]

A crowd takes all seats of a room. Things of ordinary size are gripped at their middle and at either end, and brought from
the left and from the right, until the finger points at a hand; let go there, the thing is in that hand. With --every, each
hand gets each thing in all these ways; else one after the other. What is dropped in passing wherever one sees somebody
above the laps, also something to eat, is in a hand of theirs, and the full hands of those who sit beside keep what they hold.

Then a boy stands before all there is in the room, with --every, else before some of it. What is dropped where one sees him
is in a hand of his, too. He gets a bear at his nose, belly and hand: what he has then is what the game has told while a
finger brought it.
"""
import itertools
import json
import math
import os
import sys
import tempfile

import places

HANDS = [['Default\\CharLeftHand'], ['Default\\CharRightHand']]
THINGS = [{'blueprint': 'Carried', 'name': 'GivenBear', 'picture': 'bedroom-teddy', 'sockets': [{'socketTag': hand} for hand in HANDS]},
          {'blueprint': 'Spoon', 'name': 'GivenSpoon'}, {'blueprint': 'Plate', 'name': 'GivenPlate'},
          {'blueprint': 'LivingParcel', 'name': 'GivenParcel'}]
APPLE = {'blueprint': 'Food', 'name': 'GivenApple'}
KEPT = [{'blueprint': 'Lollipop', 'name': f'KeptLollipop{number}'} for number in range(4)]     # by two neighbours
GRIPS = 0, -0.35, 0.35                         # of its longer side
BESIDE, APART, TIP = 3, 1.5, 0.1               # units
WHOLE, MOST_COVERED = 0.9, 0.2                 # of what a hand holds one sees so much, but for so many of the hands
WAYS = list(itertools.product(THINGS, GRIPS, (-2, 2)))

class Walk(places.Walk):
    luggage = [places.BERRY, *THINGS, APPLE, *KEPT]
    every = False

    def __init__(self, *arguments):
        super().__init__(*arguments)
        self.next, self.hands, self.covered = itertools.cycle(WAYS), 0, 0
        self.dropped = itertools.cycle([APPLE, *THINGS])

    def crowd(self, room):
        other = next(each for each in reversed(self.rooms()) if each != room)
        self.away = self.do(f'room {other} 0.5')['camera'][0]
        self.put('Berry', self.away, 0.3)
        self.do('step 60')
        self.size = self.do('reach Berry')['seen']
        super().crowd(room)

    def share_seen(self, hand):
        """A hand has no picture of its own: what it holds tells."""
        self.put('Berry', *self.get(hand)['position'][:2], self.get(hand, 'ZDIdentifier ID'))
        self.do('step 5')
        seen = self.do('reach Berry')['seen']
        self.do(f'call {json.dumps(hand)} ZDSocket DiscardAll')
        self.put('Berry', self.away, 0.3)
        return seen / self.size

    def give_berry(self, room, guest, side):
        hand = f'{os.path.basename(guest)}/Look/Sprites/{side}'  # a finger that misses a thing may move the vehicle
        at = self.get(hand)['position'][:2]
        self.show(room, at[0])
        self.do('step 10')
        seen = self.get(hand)
        if not self.is_taking(room, seen['path']) or seen['position'][:2] != at:
            return
        share = self.share_seen(hand)
        self.hands += 1
        self.covered += share < WHOLE
        reach = self.do(f'reach {hand}')
        if share < 0.5 or share < WHOLE and reach['movable'] and 'Guest' not in reach['behind']:
            return                             # a neighbour or a table is in front of it, or what a finger would take there
        for thing, grip, aside in WAYS if self.every else [next(self.next)]:
            self.bring_to(thing['name'], grip, aside, hand, at)
        if side == 'RightHand':
            self.drop_on(hand.partition('/')[0])

    def drop_on(self, guest):
        """Wherever one sees that guest, each time another thing."""
        for place in range(4):
            kept = dict(self.fill_hands_beside(guest))
            self.drop_at(place, guest, next(self.dropped)['name'], kept)
            for sweet, friend in kept.items():
                self.empty_hands(friend)
                self.put(sweet, self.away, 0.3)

    def spots_of(self, guest, kept):
        """Where one sees that guest: the middle, and near the left end, the right one and the top."""
        takes = lambda value: [f'set {sweet} BoxCollider trigger {value}' for sweet in kept]
        reach = self.do(*takes('false'), f'reach {guest}')     # what is small takes fingers beside its picture, too
        self.do(*takes('true'), 'step 1')
        middle = reach['at']
        within = lambda end: [a + (b - a) * TIP / max(math.dist(end, middle), TIP) for a, b in zip(end, middle)]
        return [middle, *(within(reach['ends'][end]) for end in (0, 1, 3))] if middle else [None] * 4

    def drop_at(self, place, guest, thing, kept, apart=0):
        spot = self.spots_of(guest, kept)[place]
        if not spot or spot[1] <= min(self.get(f'{guest}/Look/Sprites/{side}')['position'][1] for side in ('LeftHand', 'RightHand')):
            return
        body, head = self.pose(guest)
        self.do(f'call {APPLE["name"]} ZDEFoodItem Reset 0')   # a bite for each time at a mouth: it is never eaten up
        if self.fetch_thing(thing, 0, guest, apart):
            self.move(spot)
            now, turned = self.pose(guest)     # her horse may rock, and she leans with it
            goal = now + (complex(*spot) - body) * turned / head
            self.finger = [goal.real, goal.imag]
            self.do('touch 0 move world %s %s' % tuple(self.finger), 'step 1')
            self.release()
            self.deeds += 1
            path, = self.paths(thing)
            lost = [sweet for sweet, friend in kept.items() if f'{friend}/' not in self.get(sweet)['path']]
            if f'{guest}/' not in path or lost:
                self.faults.append(f'{thing}, dropped at {spot} on {self.get(guest)["path"]}: it is in {path}, and {lost} fell')
            self.empty_hands(guest)
        self.put(thing, self.away, 0.3)

    def pose(self, guest):
        """Where she is, and the way from there to her head."""
        body, head = (complex(*self.get(part)['position'][:2]) for part in (guest, f'{guest}/Look/Sprites/Head'))
        return body, head - body

    def fill_hands_beside(self, guest):
        """Answers which lollipop is whose."""
        sweets, x, home = iter(KEPT), self.get(guest)['position'][0], self.get(guest)['path'].partition('/')[0]
        others = [self.get(other['name']) for other in places.CROWD if other['name'] != guest]
        beside = [each for each in others if each['path'].startswith(f'{home}/') and abs(each['position'][0] - x) < BESIDE]
        for friend in sorted(beside, key=lambda each: abs(each['position'][0] - x))[:2]:
            for side in 'LeftHand', 'RightHand':
                hand, sweet = f'{os.path.basename(friend["path"])}/Look/Sprites/{side}', next(sweets)['name']
                self.put(sweet, *self.get(hand)['position'][:2], self.get(hand, 'ZDIdentifier ID'))
                if f'{side}/' in self.get(sweet)['path']:      # who has just held a parcel still opens the other hand
                    yield sweet, os.path.basename(friend['path'])
        self.do('step 5')

    def empty_hands(self, guest):
        for side in 'LeftHand', 'RightHand':
            self.do(f'call {guest}/Look/Sprites/{side} ZDSocket DiscardAll')

    def stand(self, room, every):
        """Before whatever there is: nothing behind or beside him gets what he is given."""
        view = self.do(f'room {room} 1', 'room'), self.do(f'room {room} 0', 'step 60', 'room')
        right, left = (each['camera'][0] + side * each['size'][0] / 2 for each, side in zip(view, (1, -1)))
        things = self.do(f'touchables {room}') + self.do(f'receivers {room}')
        for x in sorted({round(thing['at'][0]) for thing in things if thing['at'] and left < thing['at'][0] < right})[::every]:
            self.do('call Guest1 ZDECharacterController ShowCharacter')
            self.put('Guest1', x, 0.5)
            self.do('step 90')
            self.show(room, x)
            for place, thing in enumerate(THINGS):             # an animal beside him might eat the apple
                self.drop_at(place, 'Guest1', thing['name'], {}, APART)
            for part in 'Head/Nose', 'Outfit', 'LeftHand':
                self.give_bear(room, f'Guest1/Look/Sprites/{part}')
            self.do('call Guest1 ZDECharacterController HideCharacter', 'step 5')

    def give_bear(self, room, part):
        self.show(room, self.get(part)['position'][0])
        if not self.fetch_thing('GivenBear', 0, 'Guest1', APART):      # what is let go where it lay stays there
            return
        if 'Guest1' not in (self.do(f'reach {part}')['behind'] or ''):
            self.release()                     # a rabbit hops about before it, or somebody hides it
            self.do('pause', 'resume')         # a save brings home at once what a well has swallowed
            return self.put('GivenBear', self.away, 0.3)
        spot = self.get(part)['position'][:2]
        self.move(spot)
        self.do('step 5')
        told = self.get('GivenBear', 'ZDDraggableObject currentSensitive')
        self.release()
        self.deeds += 1
        path, = self.paths('GivenBear')
        if 'Guest1/Look/Sprites/' not in path or not told or told not in path:
            self.faults.append(f'GivenBear, given at {part} {spot}: over {told}, it is in {path}')
        self.empty_hands('Guest1')
        self.put('GivenBear', self.away, 0.3)

    def fetch_thing(self, thing, grip, guest, apart=0):
        """A finger lifts it so far beside them, if one gets it there. What it has taken by mistake the guest doesn't keep."""
        middle, guest_x = self.do('room')['camera'][0], self.get(guest)['position'][0]
        for free in 0, -2, 2, -4, 4:           # something may stand in front of it
            if abs(middle + free - guest_x) < apart:
                continue
            self.put(thing, middle + free, 0.3)
            self.do('step 30')
            box, place = self.get(thing, 'BoxCollider'), self.get(thing)['position']
            long = box['size'][1] > box['size'][0]
            start = [place[i] + box['offset'][i] + (grip * box['size'][i] if i == long else 0) for i in (0, 1)]
            self.finger = [start[0], start[1] + 0.5]       # only a finger that moves lifts it
            self.do('touch 0 down world %s %s' % tuple(start), 'step 1', 'touch 0 move world %s %s' % tuple(self.finger), 'step 20')
            if self.get(thing, 'ZDDraggableObject isMoving'):
                return True
            self.release()
            self.empty_hands(guest)
        return False

    def move(self, goal):
        start, self.finger = self.finger, goal
        for step in range(1, 9):
            self.do('touch 0 move world %s %s' % tuple(a + (b - a) * step / 8 for a, b in zip(start, goal)), 'step 1')

    def bring_to(self, thing, grip, aside, hand, at):
        if not self.fetch_thing(thing, grip, hand.partition('/')[0]):
            return
        for goal in [at[0] + aside, at[1] + 0.5], at:
            self.move(goal)
        for _ in range(4):                     # its horse may rock: the finger follows it
            self.do('step 5')
            self.finger = self.get(hand)['position'][:2]
            self.do('touch 0 move world %s %s' % tuple(self.finger), 'step 1')
        self.release()
        taker = self.get(thing)['path'].rpartition('/')[0]
        self.expect(thing, taker if self.is_touched(taker, self.finger) else hand, f'{thing}, held at {grip}, from {aside} to {hand}')
        self.do(f'call {json.dumps(hand)} ZDSocket DiscardAll')
        self.put(thing, self.away, 0.3)        # else it stands before the next hand

    def is_touched(self, taker, finger):
        """Friends sit close together: where their hands touch, the one that is seen there takes it."""
        return taker.endswith('Hand') and math.dist(self.get(taker)['position'][:2], finger) < 2 * TIP

def faults(program, scene, rooms):
    with tempfile.TemporaryDirectory(prefix='hands-') as root:
        walk = Walk(program, scene, root)
        for room in rooms or [room for room in walk.rooms() if room not in ('MainMenu', 'MinigameRoom')]:
            walk.crowd(room)
            walk.stand(room, 1 if walk.every else 6)
        walk.stop()
        covered = f'{walk.covered} of {walk.hands} hands are behind something'
        print(f'{scene}: {walk.deeds} things given, {len(walk.faults)} of them in vain, {covered}')
        if walk.covered > MOST_COVERED * walk.hands:
            walk.faults.append(covered)
        return walk.faults + walk.problems + ([] if walk.deeds else ['nothing was given'])

if __name__ == '__main__':
    Walk.every = '--every' in sys.argv
    found = faults(os.path.abspath(sys.argv[1]), sys.argv[2], [each for each in sys.argv[3:] if each != '--every'])
    print(*found, sep='\n')
    sys.exit(1 if found else 0)
