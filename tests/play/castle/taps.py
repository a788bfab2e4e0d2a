#!/usr/bin/env python3
"""Every prop of the castle is tapped ten times in a second while all the others are going: taps.py GAME [ROOM...]

No other prop's tune may stop at that. Once the shows are over no further sound goes on, no picture of a row is
doubled or missing, and every prop answers a finger again.
"""
import json
import os
import sys
import tempfile
from collections import Counter
from concurrent.futures import ThreadPoolExecutor

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), '../walks'))
from rooms import BESIDE, SCREENS, Play, losses

ROOMS = 'Entrance', 'Hallway', 'Ballroom', 'CastleKitchen', 'CastleBath', 'KingsRoom', 'TwinsRoom', 'Dungeon', 'Map'
REST = 900                                     # frames of the longest show, the fireworks
# These show more or fewer parts by design: they blink, run out, or shut, and what was handed out lies on the floor.
UNSTEADY = 'Eyes', 'PaperHolder', 'Closet', 'CreamShell/Masks', 'FloorLine'


def loops(play, above=-1):
    return Counter(sound['clip'] for sound in play.do('sounds') if sound['loop'] and sound['volume'] > above)


def shown(play, room):
    """For each object that is shown, how many of its children are. Voices hang there too, and are no pictures."""
    paths = [each['path'] for each in play.do(f'find {room}/') if each['active'] and '/sound_' not in each['path']]
    children = Counter(path.rpartition('/')[0] for path in paths)
    return {path: children[path] for path in paths}


def tap(play, room, path, times):
    """Whether the thing felt the taps; None while it is hidden or locked. Another thing may lie over its middle."""
    for right, up in BESIDE:
        at = next((each['at'] for each in play.things(room) if each['path'] == path), None)
        if not at or not any(play.look(room, place)(at) for place in SCREENS):
            return None
        play.do('events')
        for number in range(times):
            for action in 'down', 'up':
                play.touch(action, [[at[0] + right, at[1] + up]])
                play.do('step 2')
            if number == 0 and not any(each['path'] == path for each in play.do('events')):
                break
        else:
            return True
    return False


def is_covered(play, path):
    """Mostly, by a bat that rests in its window."""
    sight = play.do(f'reach {path}')
    return 'BatWindow/' in (sight['behind'] or '') and sight['behind'] != path and sight['free'] <= sight['seen'] / 2


def rest(play, room):
    play.do(f'room {room} 0', f'step {REST}')
    return shown(play, room)


def listen(play, room):
    """To the props that a finger can reach now; answers their paths."""
    paths = [thing['path'] for thing in play.props(room) if not thing['carried']]
    for path in paths:
        play.do(f'listen {json.dumps(path)}')
    return paths


def faults(room):
    with tempfile.TemporaryDirectory(prefix='taps-') as root:
        play = Play(PROGRAM, '1_Castle', root)
        play.do(f'room {room} 0', 'step 90')
        toys = play.toys(room)
        for path in listen(play, room):
            tap(play, room, path, 1)
        pictures, going = rest(play, room), loops(play)
        paths, tapped, found = listen(play, room), [], []
        for path in paths:
            before = loops(play)
            tapped += [path] if tap(play, room, path, 10) else []
            play.do(f'room {room} 0', 'step 70')    # a tap on the open gate leads next door, and a hall has two tunes
            found += [f'{path} stops {clip}' for clip in (before & going) - loops(play)]
        print(f'{room}: {len(tapped)} props tapped; out of reach: {sorted(set(paths) - set(tapped))}', flush=True)
        found += [] if tapped else ['nothing answers']
        now = rest(play, room)
        found += [f'{clip} never ends' for clip in loops(play, above=0) - going]
        found += [f'{path} shows {now[path]} parts, not {count}' for path, count in pictures.items()
                  if now.get(path, count) != count and not path.endswith(UNSTEADY)]
        found += losses(play, room, toys)
        found += [f'{path} is deaf' for path in tapped if tap(play, room, path, 1) is False and not is_covered(play, path)]
        play.stop()
        return [f'{room}: {fault}' for fault in found + play.problems]


if __name__ == '__main__':
    PROGRAM = os.path.abspath(sys.argv[1])
    with ThreadPoolExecutor(3) as pool:
        found = sum(pool.map(faults, sys.argv[2:] or ROOMS), [])
    print(*found, sep='\n')
    sys.exit(1 if found else 0)
