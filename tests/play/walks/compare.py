#!/usr/bin/env python3
"""Plays two builds of the game in the same way, and names what behaves otherwise: compare.py GAME OTHER_GAME [SCENE [ROOM...]]

In each room, and each time in a new game:
  carry  what can be touched is lifted, carried a little, and put back: what is in the finger, how large, and where it ends
  tap    it is tapped: what sounds, whether it moves, and to which room that leads
  give   each place and mouth gets something that fits it, let go at once: where that ends
And each time what the game complains of. Two equal builds give no line. Where they differ, both are played again with other random
numbers, and what they then have in common was chance; of what walks or drips a line may be left. `--only tap` plays in one way, and
`--jobs 8` in eight rooms at a time.
"""
import argparse
import itertools
import json
import math
import os
import sys
import tempfile
import time
from collections import Counter
from concurrent.futures import ThreadPoolExecutor
from functools import partial

from binned import show
from rooms import LEADS_AWAY, Play, name
from run import Failed, Game

SCENES = 'Home', '1_Castle', '2_Village', '3_Wizard', '4_Fairy', 'GemCraftingScene', 'RunicRoomScene'
NEAR = 0.1                                     # units
SEEDS = range(1, 6)
NEEDS = {'carry': 'touchables', 'tap': 'watch', 'give': 'receivers'}
UNKNOWN = set()                                # commands that the driver of an older build has yet to learn


class Round(Play):
    """Of one room."""

    def __init__(self, program, scene, room, root, seed):
        self.room, self.seed = room, seed
        super().__init__(program, scene, root)

    def list(self, things):
        """Those that can be seen, by paths that name only one."""
        alike, seen = Counter(each['path'] for each in things), Counter()
        for each in things:
            path = each['path']
            seen[path] += 1
            if each['at']:
                yield path + f'#{seen[path]}' * (alike[path] > 1), each

    def touchables(self):
        return dict(self.list(self.things(self.room)))

    def receivers(self):
        return dict(self.list(self.do(f'receivers {self.room}')))

    def leads_away(self, path):
        return bool(LEADS_AWAY & {*self.do(f'get {json.dumps(path)}')['components']})

    def round(self):
        """Each thing with where a finger touches it: the second time what has come to light by then, as in open drawers, and at last
        what leads elsewhere, because dolls that nobody looks at are put away."""
        known = set()
        for is_last in False, False, True:
            paths = [path for path, each in self.touchables().items() if name(each) not in known and self.leads_away(path) == is_last]
            known |= {name({'path': path}) for path in paths}      # a path changes with what it lies on
            for path in paths:
                if at := self.find(path):
                    yield path, at

    def find(self, path):
        """Where a finger touches it now, in view. The random numbers begin anew, or one more would change all that follows."""
        for _ in range(2):                     # who slides the room may slide it away
            at = self.touchables().get(path, {}).get('at')
            if not at:
                return None
            show(self, self.room, at[0])
        self.do(f'seed {self.seed}')
        return 'reach' not in UNKNOWN and self.do(f'reach {path}')['at'] or at         # somebody may sit behind a ball

    def watch(self, frames, path):
        """What is heard, and whether that moves."""
        seen = self.do(f'watch {frames}')
        return seen['sounds'], any(each.startswith(path.split('#')[0]) for each in seen['moved'])

    def end(self, thing, at):
        """What it is in, and where. Its path has changed, and others may have its name."""
        named = [each for each in self.named(name(thing)) if each['active']]
        if not named:
            return 'gone'
        nearest = min(named, key=lambda each: math.dist(each['position'][:2], at))
        return [nearest['path'].rpartition('/')[0], *nearest['position'][:2]]


def carry(play):
    for path, (x, y) in play.round():
        play.do(f'take {x} {y}')
        held, seen = play.do('held'), {}
        seen['holds'] = [name(each) for each in held]
        if held:
            view, box = play.do('room'), play.do(f'get {json.dumps(held[0]["path"])}')['screen']
            seen['size'] = box and [side * view['size'][1] / view['screen'][3] for side in box[2:]]
            play.do(f'bring {x + 1.5} {y + 0.3}', f'bring {x} {y}')
        play.do('release', *[] if held else [f'tap {x} {y}'], 'step 90')
        yield path, seen | {'ends': play.end(held[0] if held else {'path': path}, (x, y))}


def tap(play):
    for path, (x, y) in play.round():
        play.do(f'touch 0 down world {x} {y}')
        pressed, moves = play.watch(6, path)
        play.do('touch 0 up')
        heard, moves_on = play.watch(60, path)
        yield path, {'sounds': sorted({*pressed, *heard}), 'moves': moves or moves_on, 'leads to': play.do('room')['room']}


def give(play):
    given = set()
    for place, receiver in play.receivers().items():
        things = [path for path in play.touchables() if path in receiver['fits']]
        if not things or '/Balloon/' in place:     # it flies off with them
            continue
        path = next((each for each in things if each not in given), things[0])
        given.add(path)
        if not (start := play.find(path)):
            continue
        play.do('take %s %s' % tuple(start))
        held = play.do('held')
        show(play, play.room, receiver['at'][0])
        x, y = play.receivers().get(place, receiver)['at']       # it may walk
        play.do(f'touch 0 move world {x - 0.5} {y + 0.5}', 'step 2', f'touch 0 move world {x} {y}', 'step 4', 'touch 0 up', 'step 240')
        yield f'{place} <- {path.split("/")[-1]}', {'ends': play.end(held[0], (x, y)) if held else 'not lifted'}


WAYS = {'carry': carry, 'tap': tap, 'give': give}


def play_room(start, scene, room, way, seed):
    """By thing, what a child notices of it."""
    seen = {}
    with tempfile.TemporaryDirectory(prefix='compare-') as root:
        play = start(scene, room, root, seed)
        try:
            play.do(f'room {room} 0', 'step 60')
            for thing, notes in WAYS[way](play):
                seen[thing] = notes
            play.stop()
            seen['the log'] = {'complains': sorted({*play.problems})}
        except Failed as failure:
            seen['the play'] = {'ends': str(failure)}
        finally:
            play.game.process.kill()
            play.game.process.wait()
    return seen


def is_alike(one, other):
    if isinstance(one, list) and isinstance(other, list):
        return len(one) == len(other) and all(map(is_alike, one, other))
    if isinstance(one, float) and isinstance(other, float):
        return abs(one - other) <= NEAR
    return one == other


def differences(one, other):
    """By thing and part, what each build has there."""
    for thing in {**one, **other}:
        if thing not in one or thing not in other:
            yield (thing, ''), ('only in the first build' if thing in one else 'only in the other build')
            continue
        for part, was in one[thing].items():
            if not is_alike(was, now := other[thing].get(part)):
                yield (thing, part), f'{part} {told(was)} -> {told(now)}'


def told(value):
    return ' '.join(map(told, value)) or 'nothing' if isinstance(value, list) else f'{value:.1f}' if isinstance(value, float) else str(value)


def compare(games, scene, room, way):
    """A line for each difference between two games, each a function that starts it, when both are played in this way. What they
    have in common with other random numbers is chance, and so is what these change in both."""
    tries = [], []
    for seed in SEEDS:
        for start, seen in zip(games, tries):
            seen.append(play_room(start, scene, room, way, seed))
        first, *others = [dict(differences(*pair)) for pair in itertools.product(*tries)]
        varying = [{key for pair in itertools.combinations(seen, 2) for key, _ in differences(*pair)} for seen in tries]
        found = {key: line for key, line in first.items() if all(key in each for each in others) and not all(key in each for each in varying)}
        if not found:
            break
    return [f'{scene} {room} {way}: {thing}: {line}' for (thing, _), line in found.items()], len({*tries[0][0], *tries[1][0]} - {'the log', 'the play'})


def rooms(program, scene):
    with tempfile.TemporaryDirectory(prefix='compare-') as root:
        play = Play(program, scene, root)
        found = play.rooms()
        play.stop()
    return found


def unknown(program):
    with tempfile.TemporaryDirectory(prefix='compare-') as root:
        game = Game(program, root, ['--skip-splash'])
        answers = {command: game.ask(f'{command} 0') for command in (*NEEDS.values(), 'reach')}
        game.quit()
    return {command for command, answer in answers.items() if not answer['ok'] and answer['error'].startswith('unknown command')}


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument('games', nargs=2, type=os.path.abspath, metavar='GAME')
    parser.add_argument('scene', nargs='?')
    parser.add_argument('rooms', nargs='*')
    parser.add_argument('--only', choices=WAYS)
    parser.add_argument('--jobs', type=int, default=4)
    wanted = parser.parse_args()
    start, scenes, count, differ = time.time(), [wanted.scene] if wanted.scene else SCENES, 0, False
    with ThreadPoolExecutor(wanted.jobs) as together:
        UNKNOWN.update(*together.map(unknown, wanted.games))
        if UNKNOWN:
            print(f'Without {" and ".join(sorted(UNKNOWN))}, which one of the drivers does not know', file=sys.stderr)
        ways = [way for way in WAYS if wanted.only in (None, way) and NEEDS[way] not in UNKNOWN]
        found = [wanted.rooms] if wanted.rooms else together.map(lambda scene: rooms(wanted.games[1], scene), scenes)
        games = [partial(Round, program) for program in wanted.games]
        jobs = [(scene, room, way) for scene, names in zip(scenes, found) for room in names for way in ways]
        for lines, things in together.map(lambda job: compare(games, *job), jobs):
            count, differ = count + things, differ or bool(lines)
            for line in lines:
                print(line, flush=True)
    print(f'{count} compared in {time.time() - start:.0f} s', file=sys.stderr)
    sys.exit(differ or not count)


if __name__ == '__main__':
    main()
