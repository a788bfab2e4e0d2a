#!/usr/bin/env python3
"""Who comes to a bench, tub or bed for several gets a free place of it: beside.py GAME SCENE [ROOM...]

A grown-up is let go in each gap between two places, and on each place that a friend has; once the finger that holds the
face points there, and once the body hangs there."""
import itertools
import os
import sys
import tempfile

import places

CURTAIN = {'Ballroom': 'Rope'}                # before the stage
CHOOSY = tuple(each for each in places.CHOOSY if each != 'Spotlight')
BENCHES = {'2_Village': 'GPS/Saved/Corner/Bench', '1_Castle': 'KingsRoom/Saved/WindowSeat'}       # that look wide enough for two
APART = '/Joust/'                              # two horses, each with its own rider


def piece_of(place):
    """`Corner` holds a part of a room."""
    parts = place.split('/')
    return '/'.join(parts[:4 if parts[2] == 'Corner' else 3])


class Walk(places.Walk):
    def furniture(self, room):
        """The places of each piece that has several, from left to right."""
        found = [each for each in self.do('receivers') if each['path'].startswith(f'{room}/Saved/') and each['at'] and APART not in each['path']
                 and not each['path'].endswith(CHOOSY) and any(path.endswith('Guest0') for path in each['fits'])
                 and piece_of(each['path']) != each['path']]
        found = [each['path'] for each in found if 'ZDIdentifier' in self.get(each['path'])['components']]
        for _, its in itertools.groupby(sorted(found), piece_of):
            its = sorted(its, key=lambda place: self.get(place)['position'])
            if len(its) > 1:
                yield its

    def let_go(self, room, spot, its, what, by_face):
        self.do('call Guest0 ZDECharacterController ShowCharacter')
        self.show(room, spot[0])
        for aside in -3.5, 3.5, -2, 2, -5, 5:  # something may stand in front of it
            self.put('Guest0', self.do('room')['camera'][0] + aside, 1)
            self.do('step 60')
            if self.lift('Guest0', 'Guest0/Look/Sprites/Head'):
                break
        else:
            self.faults.append(f'no finger gets Guest0 beside {its}')
        if by_face:
            self.point(spot)
        else:
            self.bring('Guest0', spot)
        self.release()
        self.expect('Guest0', piece_of(its[0]), f'let go {"with the face" if by_face else "with the body"} {what}')
        self.leave(its, 'Guest0')

    def leave(self, its, guest):
        """Hidden where he sits, he would keep his place."""
        self.do(*(f'call "{place}" ZDSocket DiscardAll' for place in its), f'call {guest} ZDECharacterController HideCharacter', 'step 5')

    def try_piece(self, room, its):
        for place in its:
            self.clear(room, place)
        at = {place: self.get(place)['position'][:2] for place in its}
        for left, right in zip(its, its[1:]):
            middle = [(a + b) / 2 for a, b in zip(at[left], at[right])]
            for by_face in True, False:
                self.let_go(room, [middle[0], middle[1] + 0.2], its, f'between {left} and {right}', by_face)
        for place in its:
            for by_face in True, False:
                self.do('call Guest2 ZDECharacterController ShowCharacter')
                self.put('Guest2', *at[place], self.get(place, 'ZDIdentifier ID'))
                self.do('step 60')
                if f'{place}/' not in self.get('Guest2')['path']:
                    self.faults.append(f'the friend is not in {place}')
                self.let_go(room, [at[place][0], at[place][1] + 0.2], its, f'on a friend in {place}', by_face)
                self.leave(its, 'Guest2')


def faults(program, scene, rooms):
    with tempfile.TemporaryDirectory(prefix='beside-') as root:
        walk, pieces = Walk(program, scene, root), 0
        for room in rooms or [room for room in walk.rooms() if room not in ('MainMenu', 'MinigameRoom')]:
            if room in CURTAIN:
                walk.do(f'room {room} 0', 'step 60', f'tap {CURTAIN[room]}', 'step 80')
            found = list(walk.furniture(room))
            for its in found:
                walk.try_piece(room, its)
            pieces += len(found)
            bench = BENCHES.get(scene, '')
            if bench.startswith(f'{room}/') and bench not in map(piece_of, itertools.chain(*found)):
                walk.faults.append(f'{bench} takes one only')
        walk.stop()
        print(f'{scene}: {pieces} pieces of furniture, {len(walk.faults)} faults')
        return walk.faults + walk.problems + ([] if pieces else ['nothing was tried'])


if __name__ == '__main__':
    found = faults(os.path.abspath(sys.argv[1]), sys.argv[2], sys.argv[3:])
    print(*found, sep='\n')
    sys.exit(1 if found else 0)
