#!/usr/bin/env python3
"""A full plate is taken wherever one sees it: plates.py GAME

A cake is put on each plate of the world. Then the plate takes the finger on most of its rim, and the cake on the cake,
whatever lies beside them.
"""
import os
import sys
import tempfile

from rooms import Play, add_things

PLATES = {'Home': 4, '1_Castle': 1, '2_Village': 2}      # at least so many must be found
CAKE = {'blueprint': 'Food', 'name': 'GivenCake', 'kind': 'cupcake', 'position': [1, 0.3], 'set': {'ZDDraggableObject.canBeDestroyed': False}}
SHARE = 0.8                                    # of what one sees


def faults(play, plate):
    socket = f'{plate}/Top/Food'
    play.do(f'call {socket} ZDSocket RemoveAll', f'set GivenCake ZDDraggableObject startSocket {play.do(f"get {socket} ZDIdentifier ID")}',
            'call GivenCake ZDDraggableObject ResetToInitialPosition true', 'step 30')
    whole, cake = play.do(f'reach {plate}'), play.do(f'reach {socket}/GivenCake')
    rim = whole['seen'] - cake['seen']
    if whole['free'] < SHARE * rim:
        yield f'{plate}: of {rim:.2f} {whole["free"]:.2f} takes it; {whole["behind"]}'
    if cake['free'] < SHARE * cake['seen']:
        yield f'{plate}: of the cake\'s {cake["seen"]:.2f} {cake["free"]:.2f} takes it; {cake["behind"]}'


def walk(program, scene, count):
    with tempfile.TemporaryDirectory(prefix='plates-') as root:
        add_things(scene, root, CAKE)
        play, found = Play(program, scene, root, ['--more-content', root]), 0
        for room in play.rooms():
            left, right = (play.do(f'room {room} {end}')['camera'][0] for end in (0, 1))
            for each in play.do(f'touchables {room}'):
                path = each['path']
                if not each['at'] or not play.do(f'find {path}/Top/Food'):
                    continue
                play.do(f'room {room} {min(max((each["at"][0] - left) / max(right - left, 0.01), 0), 1)}', 'step 5')
                found += 1
                yield from faults(play, path)
        if found < count:
            yield f'{scene} has {found} plates'
        play.stop()
        yield from play.problems


if __name__ == '__main__':
    found = [fault for scene, count in PLATES.items() for fault in walk(os.path.abspath(sys.argv[1]), scene, count)]
    print(*found, sep='\n')
    sys.exit(1 if found else 0)
