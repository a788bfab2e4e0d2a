#!/usr/bin/env python3
"""Every seat takes a toy, and a doll in its place: seats.py GAME SCENE [ROOM...]

A finger lets a teddy go on each seat that is shown, and it sits there. Then a doll sits down, and the teddy makes way. At
last a grown-up is let go on the taken seat, and comes to sit or stand beside; only a machine takes her, and lets the
doll go. Each time a finger gets them all."""
import os
import sys
import tempfile

import places

TEDDY = {'blueprint': 'Carried', 'name': 'TeaBear', 'picture': 'bedroom-teddy'}
BABY = {'blueprint': 'DollBabyGirl', 'name': 'TeaBaby', 'number': 950, 'set': {'ZDECharacterController.addToMenu': False}}
TABLE = '/LaidTable/'                          # stands before a bench, and gets what is let go there
SEATS = {'Home': 36, '1_Castle': 30, '2_Village': 26, '3_Wizard': 22, '4_Fairy': 19, 'GemCraftingScene': 2, 'RunicRoomScene': 2}


class Walk(places.Walk):
    luggage = [TEDDY, BABY]

    def seats(self, room):
        """Those for one. Who boards a balloon is handed on."""
        for path in [each['path'] for each in self.do(f'receivers {room}') if each['at'] and not each['path'].endswith(places.CHOOSY)]:
            if {'ZDSocket', 'ZDIdentifier'} <= set(self.get(path)['components']):
                socket = self.get(path, 'ZDSocket')
                if socket['socketTag']['name'] == 'Default\\CharSitArea' and (socket['maxAcceptedItems'] == 1 or socket['DiscardLastItem']):
                    yield path

    def bring_to(self, place, thing, grip):
        """A finger takes it at the front of the room, and lets it go on the seat."""
        x, y = self.get(place)['position'][:2]
        for aside in -3.5, 3.5, -2.5, 2.5:     # something may stand in front of it
            self.show(room_of(place), x)
            start = self.do('room')['camera'][0] + aside
            if abs(start - x) < 0.5:               # let go where it was taken, it would stay there
                continue
            self.put(thing, start, 1)
            self.do('step 60')
            if self.do(f'reach {thing}')['free'] and self.lift(thing, grip):
                break
        else:
            self.faults.append(f'no finger gets {thing} beside {place}')
        self.show(room_of(place), x)
        if thing == grip:
            self.bring(thing, [x, y + 0.2])
        else:
            self.point([x, y])
        self.release()
        self.do('step 60')
        self.deeds += 1

    def expect_on(self, place, thing):
        (x, y), at = self.get(place)['position'][:2], self.get(thing)['position']  # a rocking horse may have moved
        if (abs(at[0] - x) > 0.8 or abs(at[1] - y) > 0.3) and TABLE not in self.get(thing)['path']:
            self.faults.append(f'{thing}, let go on {place}, is {self.get(thing)["path"]} at {at}')

    def expect_free(self, place, *things):
        for thing in things:
            reach = self.do(f'reach {thing}')
            if not reach['free']:
                self.faults.append(f'no finger gets {thing}, with {" and ".join(things)} at {place}: it is behind {reach["behind"]}')

    def try_seat(self, place):
        self.clear(room_of(place), place)
        components = self.get(place)['components']
        doll = 'TeaBaby' if 'ZDEAllowCharacter' in components else 'Guest1'
        self.bring_to(place, 'TeaBear', 'TeaBear')
        self.expect_on(place, 'TeaBear')
        self.expect_free(place, 'TeaBear')
        for guest in doll, 'Guest2':
            self.do(f'call {guest} ZDECharacterController ShowCharacter')
            self.bring_to(place, guest, f'{guest}/Look/Sprites/Head')
            self.expect_on(place, guest if 'PlaceForOne' in components else doll)
            self.expect_free(place, 'TeaBear', doll, *{guest} - {doll})
        for guest in doll, 'Guest2':
            self.do(f'call {guest} ZDECharacterController HideCharacter', 'step 5')


def room_of(place):
    return place.split('/')[0]


def faults(program, scene, rooms):
    with tempfile.TemporaryDirectory(prefix='seats-') as root:
        walk, seats = Walk(program, scene, root), 0
        for room in rooms or [room for room in walk.rooms() if room not in ('MainMenu', 'MinigameRoom')]:
            found = list(walk.seats(room))
            for place in found:
                walk.try_seat(place)
            seats += len(found)
        walk.stop()
        print(f'{scene}: {seats} seats, {len(walk.faults)} faults')
        least = len(rooms) or SEATS[scene]
        return walk.faults + walk.problems + ([f'only {seats} seats, not {least}'] if seats < least else [])


if __name__ == '__main__':
    found = faults(os.path.abspath(sys.argv[1]), sys.argv[2], sys.argv[3:])
    print(*found, sep='\n')
    sys.exit(1 if found else 0)
