#!/usr/bin/env python3
"""What a tap hands out makes way: handouts.py GAME SCENE [ROOM...]

Everything that puts a thing into the finger is tapped ten times, in quick succession, at the same spot. What it gave does not
lie in front of it, so that each tap gives another one until it is empty. And all of it can be found.
"""
import json
from collections import Counter

from rooms import name, tell_faults

TAPS = 10
LEAST = 0.02                                   # square units: less of a thing is not found
FILLED = {'Bathroom': 'Cistern/Roll to PaperHolder'}     # gives nothing before something is put on it


def called(play, names):
    """What has one of these names and is out of its pool. Those on one shelf are told apart by their numbers."""
    found, count = [], Counter()
    for each in (each for some in sorted(names) for each in play.do(f'find /{some}') if name(each) == some):
        count[each['path']] += 1
        if each['active'] and '/Pool/' not in each['path']:
            found.append(f'{each["path"]}#{count[each["path"]]}')
    return found


def spawners(play, room):
    for thing in play.things(room):
        gives = play.game.ask(f'get {json.dumps(thing["path"])} ZDClickSpawner generateInPointer')
        if gives['ok'] and gives['result'] and thing['at']:
            yield thing


def faults(play, room, _):
    if room in FILLED:
        play.do(f'room {room} 1', 'step 10', f'carry {FILLED[room]}')
    for thing in list(spawners(play, room)):
        path = thing['path']
        if path not in {each['path'] for each in spawners(play, room)}:    # its neighbours have emptied their common box
            continue
        pool = {name(each) for each in play.do(f'find {path}/Pool/') if each['path'].count('/') == path.count('/') + 2}
        ends = [play.do(f'room {room} {end}', 'step 5', 'room')['camera'][0] for end in (0, 1)]
        share = (thing['at'][0] - ends[0]) / (ends[1] - ends[0])
        play.do(f'room {room} {min(max(share, 0), 1)}', 'step 10', f'listen {json.dumps(path)} ZDClickSpawner', 'events')
        reach = play.do(f'reach {path}')
        (x, y), free = reach['at'] or thing['at'], reach['free']
        given = []
        for _ in range(TAPS):
            play.do(f'touch 0 down world {x} {y}', 'step 6', f'touch 0 up world {x} {y}', 'step 40')
            given.append(any(each['event'] == 'OnDraggableSpawned' for each in play.do('events')))
        if not given[0] or given != sorted(given, reverse=True):
            yield f'{path} does not give something at each tap until it is empty: {given}'
        play.do('step 60')
        if (found := play.game.ask(f'reach {path}'))['ok'] and found['result']['free'] < free / 3:
            yield f'{path} lies behind what it gave'
        given = called(play, pool)
        for item in given:
            reach = play.do(f'reach {item}')
            if reach['free'] < LEAST and not reach['movable']:
                yield f'{item} from {name(thing)} lies behind {reach["behind"]}'
        for item in reversed(given):           # room for the next ones; the numbers of the others stay
            play.do(f'call {item} ZDDraggableObject DestroyMe')


if __name__ == '__main__':
    tell_faults(faults)
