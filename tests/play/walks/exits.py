#!/usr/bin/env python3
"""Who reaches for somebody on a seat stays in the room: exits.py GAME SCENE [ROOM...]

A grown-up, a teenager, a child, a baby and a pet are put into each place for them that is near an arrow, a door or another
way out; the pet also on each shelf. Nothing that one sees of them leads away, neither on a plain screen nor on one with
notches, where arrows stand further in; nor does the button in the corner of the screen cover a face."""
import json
import os
import sys
import tempfile

import places
from screens import overlap

GUESTS = {name: {'blueprint': body, 'name': name, 'number': number, 'set': {'ZDECharacterController.addToMenu': False}}
          for number, (name, body) in enumerate({'TallGuest': 'DollMan', 'TeenGuest': 'DollTeenGirl', 'SmallGuest': 'DollBoy', 'BabyGuest': 'DollBabyGirl'}.items(), 970)}
GUESTS['PetGuest'] = {'blueprint': 'PetLizard', 'name': 'PetGuest', 'number': 97}
SCREENS = {'plain': {'screen': [480, 270], 'safeArea': [0, 0, 480, 270]},
           'notched': {'screen': [640, 288], 'safeArea': [36, 0, 568, 288]}}       # on either side, as the phone is held
NEAR = 4                                       # units beside a way out
SPARED = 'JumpingGame/Air',                    # its highest step is painted where a notch moves the arrow


class Walk(places.Walk):
    luggage = [*GUESTS.values()]

    def ways_out(self, room):
        """The path of each, and where it is."""
        toys = [each['path'] for each in self.props(room)]
        return {each['path']: each['at'] for each in self.things(room) if each['at'] and each['path'] not in toys}

    def seats(self, room, guest):
        """The places for that one: of each its path, its identifier and where it is."""
        for each in self.do('receivers'):
            if not each['path'].startswith(f'{room}/') or not each['at'] or not any(path.endswith(guest) for path in each['fits']) or \
                    (self.has_notch and each['path'].endswith(SPARED)):
                continue
            components = self.get(each['path'])['components']
            if 'ZDIdentifier' in components and (guest == 'BabyGuest' or 'ZDEAllowCharacter' not in components):
                yield each['path'], self.get(each['path'], 'ZDIdentifier ID'), each['at']

    def shelves(self, room):
        """Where a pet lies on one, at both ends and in the middle."""
        for surface in self.do(f'surfaces {room}'):
            (left, _), (right, top) = surface['from'], surface['to']
            if not surface['area'] and '/Floor' not in surface['path'] and not surface['path'].endswith('/Cushion'):
                for x in {(left + right) / 2, min(left + 0.6, right), max(right - 0.6, left)}:
                    yield surface['path'], -1, [x, top + 0.1]

    def try_place(self, guest, place, identifier, at):
        self.deeds += 1
        self.show(place.split('/')[0], at[0])
        if identifier != -1:
            self.do(f'call {json.dumps(place)} ZDSocket DiscardAll')
        if guest != 'PetGuest':
            self.do(f'call {guest} ZDECharacterController ShowCharacter')
        self.put(guest, *at, identifier)
        self.do('step 60')
        takers = self.do(f'reach {guest}')['others']
        self.faults += [f'{way} lies over {guest} in {place}' for way in takers if way in self.ways]
        face, button = self.get(f'{guest}/Look')['screen'], self.get('TitleButton')['screen']
        if face and button and overlap(face, button):
            self.faults.append(f'TitleButton lies over {guest} in {place}')
        if identifier != -1:
            self.do(f'call {json.dumps(place)} ZDSocket DiscardAll')
        if guest != 'PetGuest':
            self.do(f'call {guest} ZDECharacterController HideCharacter', 'step 5')

    def try_room(self, room):
        self.do(f'room {room} 0.5', 'step 60')
        for other in self.others(room, ''):
            self.do(f'call {other} ZDECharacterController HideCharacter')
        self.ways = self.ways_out(room)
        for guest in GUESTS:
            shelves = self.shelves(room) if guest == 'PetGuest' and not self.has_notch else ()
            for place, identifier, at in [*self.seats(room, guest), *shelves]:
                if any(abs(at[0] - way[0]) < NEAR for way in self.ways.values()):
                    self.try_place(guest, place, identifier, at)


def faults(program, scene, rooms):
    found = []
    for name, device in SCREENS.items():
        with tempfile.TemporaryDirectory(prefix='exits-') as root:
            file = os.path.join(root, 'device.json')
            with open(file, 'w') as out:
                json.dump(device, out)
            walk = Walk(program, scene, root, ['--device', file])
            walk.has_notch = name == 'notched'
            for room in rooms or [room for room in walk.rooms() if room not in ('MainMenu', 'MinigameRoom')]:
                walk.try_room(room)
            walk.stop()
            print(f'{scene}, {name}: {walk.deeds} tried, {len(walk.faults)} faults')
            found += [f'{name}: {fault}' for fault in walk.faults + walk.problems + ['nothing was tried'] * (bool(rooms) and not walk.deeds)]
    return found


if __name__ == '__main__':
    found = faults(os.path.abspath(sys.argv[1]), sys.argv[2], sys.argv[3:])
    print(*found, sep='\n')
    sys.exit(1 if found else 0)
