#!/usr/bin/env python3
"""What is used up comes back, whatever lies in its place by then: refilled.py GAME SCENE [ROOM...]

Everything that a spawner has laid out is used up, and a pear is put into its place. A new thing comes all the same, and both
can be taken.
"""
import json

from rooms import tell_faults

LEAST = 0.02                                   # square units: less of a thing is not found
LONGEST = 60                                   # seconds until a new one comes
PEAR = {'blueprint': 'Carried', 'name': 'StrangePear', 'picture': 'food-pear', 'position': [0, -50]}


def can_be_taken(play, path):
    answer = play.game.ask(f'reach {path}')
    return answer['ok'] and answer['result']['free'] > LEAST


def lying_in(play, place):
    """What a finger gets there."""
    things = [each for each in play.do(f'find {place}/') if each['path'].count('/') == place.count('/') + 1]
    return [each for each in things if can_be_taken(play, each['path'])]


def places(play, room):
    for each in play.do(f'find {room}/'):
        answer = play.game.ask(f'get {json.dumps(each["path"])} ZDConstantSpawner spawnTargets')
        yield from answer['result'] if answer['ok'] else []


def faults(play, room, _):
    play.do(f'room {room} 0.5', 'step 120')
    for place in places(play, room):
        for thing in lying_in(play, place):
            x, y, _ = thing['position']
            play.do(f'call {thing["path"]} ZDDraggableObject DestroyMe', f'set StrangePear ZDDraggableObject startXPos {x}',
                    f'set StrangePear ZDDraggableObject startYPos {y}', 'call StrangePear ZDDraggableObject ResetToInitialPosition false')
            for _ in range(LONGEST):
                play.do('step 60')
                if lying_in(play, place):
                    break
            play.do('step 240')
            if not lying_in(play, place):
                yield f'nothing comes to {place} any more, where a pear was put'
            if not can_be_taken(play, 'StrangePear'):
                yield f'the pear cannot be taken that was put into {place}'


if __name__ == '__main__':
    tell_faults(faults, PEAR)
