#!/usr/bin/env python3
"""Every bed takes a teddy, and a finger gets it and a bitten cake again: beds.py GAME SCENE [ROOM...]

What a sleeper takes off falls to the floor. A child can be taken by the end of her blanket, too. A dog lies on its tummy, with the head on the pillow."""
import math
import os
import sys
import tempfile

import places

TEDDY = {'blueprint': 'Carried', 'name': 'SleepyBear', 'picture': 'bedroom-teddy'}
CAKE = {'blueprint': 'Carried', 'name': 'BittenCake', 'picture': 'food-cupcake-rest'}  # lower than the side of a cot
DOG = {'blueprint': 'PetDog', 'name': 'SleepyDog', 'number': 99}
WORN = [{'blueprint': 'PirateHat', 'name': 'DaysHat'}, {'blueprint': 'HeartGlasses', 'name': 'DaysGlasses'}]
SLEEPERS = [{'blueprint': body, 'name': name, 'number': number, 'set': {'ZDECharacterController.addToMenu': False}}
            for number, (name, body) in enumerate({'Sleeper': 'DollGirl', 'Dreamer': 'DollBabyGirl'}.items(), 960)]
NO_BEDS = 'Basket/Seat', 'Basket/Inside'       # those in the bath, and in the animal store


class Walk(places.Walk):
    luggage = [TEDDY, CAKE, DOG, *WORN, *SLEEPERS]

    def beds(self, room):
        """Where each has its pillow."""
        paths = [each['path'] for each in self.do(f'receivers {room}') if each['at'] and not each['path'].endswith(NO_BEDS)]
        return {path: self.get(path)['position'][:2] for path in paths if 'ZDSocket' in self.get(path)['components']
                and 'Sleep' in self.get(path, 'ZDSocket socketTag')['name']}

    def put_to_bed(self, room):
        for place, (x, y) in self.beds(room).items():
            furniture = place.rpartition('/')[0]
            self.clear(room, place)  # in a cot there is no room beside a sleeper
            self.put('SleepyBear', self.do('room')['camera'][0] - 3.5, 0.3)
            self.do('step 60')
            if not self.lift('SleepyBear', 'SleepyBear'):
                self.faults.append(f'no finger gets the teddy beside {place}')
                continue
            self.bring('SleepyBear', [x, y + 0.2])
            self.release()
            self.expect('SleepyBear', furniture, f'the teddy in {place}')
            self.look(x)
            if not self.do('reach SleepyBear')['free']:
                self.faults.append(f'no finger gets the teddy out of {place}')

    def lie_down_last(self, room):
        """The teddy has the bed first, and makes way for the face of whoever comes then."""
        for place, (x, y) in self.beds(room).items():
            doll = 'Dreamer' if 'ZDEAllowCharacter' in self.get(place)['components'] else 'Sleeper'
            self.clear(room, place)
            self.do(f'call {doll} ZDECharacterController ShowCharacter')
            front = self.do('room')['camera'][0]
            self.put('SleepyBear', x, y)
            self.put(doll, front - 2.5, 0.8)
            self.do('step 60')
            if not self.lift(doll, '%s %s' % tuple(self.do(f'reach {doll}')['at'])):
                self.faults.append(f'no finger gets {doll} beside {place}')
                continue
            self.point([x, y])
            self.release()
            self.do('step 120')
            self.expect(doll, place.rpartition('/')[0], f'{doll} in {place}')
            seen, bear = self.do(f'reach {doll}')['seen'], self.do('reach SleepyBear')
            if not bear['free']:
                self.faults.append(f'no finger gets the teddy that made way in {place}: it is behind {bear["behind"]}')
            self.put('SleepyBear', front + 3.5, 0.3)
            self.do('step 60')
            if seen < 0.75 * self.do(f'reach {doll}')['seen']:  # on her chest it touches the chin
                self.faults.append(f'the teddy that lay in {place} hides the face of the sleeper')
            self.do(f'call {doll} ZDECharacterController HideCharacter', f'call "{place}" ZDSocket DiscardAll')

    def lay_dog(self, room):
        """Dolls lie on their backs, and some pillows are turned for them."""
        for place, (x, y) in self.beds(room).items():
            self.clear(room, place)
            self.put('SleepyDog', x, y, self.get(place, 'ZDIdentifier ID'))
            self.do('step 60')
            path = self.get('SleepyDog')['path']
            lean = sum(self.get(each, 'Transform angles')[2] for each in (path, path.rpartition('/')[0])) % 360
            self.expect('SleepyDog', place.rpartition('/')[0], f'the dog in {place}')
            if 1 < lean < 359:
                self.faults.append(f'the dog in {place} leans by {lean:.0f} degrees')
            turn = self.get(path.rpartition('/')[0], 'Transform angles')[2]
            if 0 < turn < 180 and self.get(f'{path}/Look', 'Transform scale')[0] > 0:
                self.faults.append(f'the dog in {place} has its tail on the pillow')
            self.do(f'call "{place}" ZDSocket DiscardAll')
            self.put('SleepyDog', self.do('room')['camera'][0] + 3.5, 0.3)

    def undress(self, room):
        """What a sleeper doesn't keep on falls past the mattress, where it would lie over her face."""
        for place, (x, y) in self.beds(room).items():
            doll = 'Dreamer' if 'ZDEAllowCharacter' in self.get(place)['components'] else 'Sleeper'
            self.clear(room, place)
            self.do(f'call {doll} ZDECharacterController ShowCharacter')
            front = self.do('room')['camera'][0] - 2.5
            self.put(doll, front, 0.8)
            self.do('step 60')
            for worn in WORN:
                self.put(worn['name'], front + 2, 0.3)
                self.do('step 60')
                grip = self.do(f'reach {worn["name"]}')['at']  # through the middle of glasses one sees what lies behind
                self.game.do(f'carry {grip[0]} {grip[1]} to {doll}/Look/Sprites/Head')
                self.do('step 10')
                self.expect(worn['name'], doll, worn['name'])
            self.put(doll, x, y, self.get(place, 'ZDIdentifier ID'))
            self.do('step 150')
            for worn in WORN:
                path = self.get(worn['name'])['path']
                if '/Saved/Floor' not in path or not self.do(f'reach {worn["name"]}')['free']:
                    self.faults.append(f'what the sleeper in {place} took off lies on {path}, or no finger gets it')
            self.pull_blanket(place, doll)
            self.do(f'call {doll} ZDECharacterController HideCharacter', f'call "{place}" ZDSocket DiscardAll')

    def pull_blanket(self, place, doll):
        """Seen from the side, it reaches to where a grown-up has the feet."""
        pillow = self.get(self.get(doll)['path'].rpartition('/')[0])  # a bunk has handed her on
        (x, y), lean = pillow['position'][:2], self.get(pillow['path'], 'Transform angles')[2]
        if not lean:
            return
        for toy in 'SleepyBear', 'BittenCake':  # which may lie on it
            self.put(toy, self.do('room')['camera'][0] + 3.5, 0.3)
        self.do('step 60')
        foot = x + math.copysign(2.7, math.sin(math.radians(lean))), y - 0.9
        self.do('touch 0 down world %s %s' % foot, 'step 4', 'touch 0 move world %s %s' % (foot[0], foot[1] + 1), 'step 4')
        if not any(each['path'].endswith(doll) for each in self.do('held')):
            self.faults.append(f'no finger gets {doll} by the end of the blanket in {place}')
        self.finger = foot
        self.release()

    def lay_on_mattress(self, room):
        """With its middle on the mattress, where the finger points; its feet hang over the edge then."""
        for each in self.do(f'surfaces {room}'):
            if not each['path'].endswith('Mattress'):
                continue
            x, y = each['from'][0] + 1, each['to'][1] - 0.45  # beside who stands in front of the bed
            self.show(room, x)
            self.put('SleepyBear', self.do('room')['camera'][0] - 3.5, 0.3)
            self.do('step 60')
            if self.lift('SleepyBear', 'SleepyBear'):
                self.bring('SleepyBear', [x, y])
                self.release()
                self.expect('SleepyBear', each['path'], f'the teddy let go on {each["path"]}')

    def lose_in_bed(self, room):
        for each in self.do(f'surfaces {room}'):
            if not each['path'].endswith('Mattress'):
                continue
            left, right, y = each['from'][0], each['to'][0], each['to'][1] + 0.6
            for x in left + 0.5, (left + right) / 2, right - 0.5:
                self.show(room, x)
                self.put('BittenCake', self.do('room')['camera'][0] - 3.5, 0.3)
                self.do('step 60')
                if self.lift('BittenCake', 'BittenCake'):
                    self.deeds += 1
                    self.bring('BittenCake', [x, y])
                    self.release()
                    self.do('step 60')
                    if not self.do('reach BittenCake')['free']:
                        self.faults.append(f'no finger gets the cake let go over {each["path"]} at {x:.1f}')

    def look(self, x):
        pass


def faults(program, scene, rooms):
    with tempfile.TemporaryDirectory(prefix='beds-') as root:
        walk = Walk(program, scene, root)
        for room in rooms or [room for room in walk.rooms() if room not in ('MainMenu', 'MinigameRoom')]:
            walk.put_to_bed(room)
            walk.lay_on_mattress(room)
            walk.lose_in_bed(room)
            walk.lie_down_last(room)
            walk.undress(room)
            walk.lay_dog(room)
        walk.stop()
        print(f'{scene}: {walk.deeds} beds, {len(walk.faults)} faults')
        return walk.faults + walk.problems + (['nothing was put to bed'] if rooms and not walk.deeds else [])


if __name__ == '__main__':
    found = faults(os.path.abspath(sys.argv[1]), sys.argv[2], sys.argv[3:])
    print(*found, sep='\n')
    sys.exit(1 if found else 0)
