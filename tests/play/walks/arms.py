#!/usr/bin/env python3
"""Nobody drops a baby: arms.py GAME SCENE [ROOM...]

A woman has a baby on one arm. In every room a finger gives her all that she can hold or wear, and she takes each place in
which one sits or stands. She has the baby still, or he has a place beside her, and one sees him. Without the thing, and up
again, her other hand is open."""
import json
import os
import sys
import tempfile

import places

DOLLS = [{'blueprint': body, 'name': name, 'number': number, 'set': {'ZDECharacterController.addToMenu': False}}
         for number, (name, body) in enumerate({'Carrier': 'DollWoman', 'ArmBaby': 'DollBabyGirl'}.items(), 970)]
ARM = 'Carrier/Look/Sprites/LeftHand'
ASIDE = 3                                      # units
NO_GIFTS = ('MysteryBottle',                   # an animal has no arms
            'LegCast', 'SecondCast')           # go over shoes, which she may have lost


class Walk(places.Walk):
    luggage = DOLLS

    def __init__(self, *arguments):
        super().__init__(*arguments)
        self.tried = set()
        self.last = 'nothing'

    def stand(self, room):
        """In the middle of the room, with the baby and nothing else."""
        x = self.do(f'room {room} 0.5')['camera'][0]
        self.put('Carrier', x, 1.5)
        self.do('step 30')
        self.hold()
        if not any(each['at'] for each in self.do(f'receivers {room}') if each['path'].endswith('/Carrier/Look/Sprites/RightHand')):
            self.faults.append(f'{room}: her other hand stays closed after {self.last}')

    def hold(self):
        if f'{ARM}/' not in self.get('ArmBaby')['path']:
            self.put('ArmBaby', *self.get(ARM)['position'][:2], self.get(ARM, 'ZDIdentifier ID'))
            self.do('step 5')

    def expect_held(self, what, furniture=None):
        self.deeds += 1
        self.last = what
        baby = self.get('ArmBaby')
        is_beside = furniture and baby['path'].startswith(f'{furniture}/')
        if f'{ARM}/' not in baby['path'] and not is_beside or not baby['active'] or not baby['screen']:
            self.faults.append(f'{what}: the baby is {baby["path"]}, seen at {baby["screen"]}')
        self.do('pause', 'resume')                 # a save changes nothing

    def gifts(self, room):
        """Each thing, and where she would have it."""
        for socket in self.do(f'receivers {room}'):
            place = socket['path'].partition('/Carrier/')[2]
            if not place or 'ArmBaby' in place or place.endswith(('LeftHand', 'Mouth')) or not socket['at']:
                continue
            for thing in socket['fits']:
                gift = thing.split('/')[-1], f'Carrier/{place}'
                if '/Look/' not in thing and gift[0] not in NO_GIFTS and gift not in self.tried:   # what somebody else wears stays there
                    self.tried.add(gift)
                    yield gift

    def give(self, room):
        for thing, place in list(self.gifts(room)):
            self.stand(room)
            if len(self.paths(thing)) != 1:
                continue
            x, y = self.get(place)['position'][:2]
            self.put(thing, x - ASIDE, 0.3)
            self.do('step 40')
            if self.do(f'reach {thing}')['free'] and self.lift(thing, thing):
                self.point([x, y])
                self.do('step 10')
                self.release()
                self.expect_held(f'{thing}, given to {place}')
            self.do(f'call {place} ZDSocket DiscardAll')
            if self.paths(thing):
                self.put(thing, x - 2 * ASIDE, 0.3)

    def sit(self, room):
        for place in self.places(room, 'Carrier'):
            components, socket = self.get(place)['components'], self.get(place, 'ZDSocket')
            if 'ZDEAllowCharacter' in components or 'Sleep' in socket['socketTag']['name'] or not socket['maxAcceptedItems']:
                continue
            self.stand(room)
            self.do(f'call {json.dumps(place)} ZDSocket DiscardAll')
            x, y = self.get(place)['position'][:2]
            self.show(room, x)
            if 'ZDIdentifier' in components:
                self.put('Carrier', x, y, self.get(place, 'ZDIdentifier ID'))
            elif self.lift('Carrier', 'Carrier'):
                self.point([x, y])
                self.release()
            self.do('step 60')
            self.expect_held(f'She is in {place}', '/'.join(place.split('/')[:3]))
            self.do(f'call {json.dumps(place)} ZDSocket DiscardAll')


def faults(program, scene, rooms):
    with tempfile.TemporaryDirectory(prefix='arms-') as root:
        walk = Walk(program, scene, root)
        for room in rooms or [room for room in walk.rooms() if room not in ('MainMenu', 'MinigameRoom')]:
            walk.stand(room)
            walk.give(room)
            walk.sit(room)
            print(f'{room}: {walk.deeds} deeds so far', flush=True)
        walk.stop()
        return walk.faults + walk.problems + ([] if walk.deeds else ['nothing was tried'])


if __name__ == '__main__':
    found = faults(os.path.abspath(sys.argv[1]), sys.argv[2], sys.argv[3:])
    print(*found, sep='\n')
    sys.exit(1 if found else 0)
