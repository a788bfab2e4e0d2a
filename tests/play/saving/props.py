#!/usr/bin/env python3
"""Every prop of a location comes through a save in the middle of its show: props.py GAME SCENE [ROOM...]

Nothing is listed here: the game is asked for its rooms and for what takes fingers in them. Each room
is played three times, each time on fresh files: undisturbed, and with a pause and a restart early and late in
the shows. The undisturbed play tells what a tap does by design, such as using a thing up or shutting it away.
"""
import json
import os
import sys
import tempfile
from collections import Counter
from concurrent.futures import ThreadPoolExecutor

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, os.path.dirname(HERE))
from run import Failed, Game

MOMENTS = {'early': 3, 'late': 60}             # frames between the last tap and the pause
REST = 420                                     # frames in which every show ends
LEADS_AWAY = {'ZDRoomNavigator', 'ZDArrow'}


class Play:
    def __init__(self, root):
        self.root, self.problems = root, []
        self.start()

    def start(self):
        small = os.path.join(HERE, '..', 'devices', 'Small.json')
        self.game = Game(PROGRAM, self.root, ['--scene', SCENE, '--skip-splash', '--device', small])
        self.do('settle', 'step 10', 'seed 1')
        self.game.ask('set CurrentDay ScriptableIntValue _value 7')  # no daily reward over the room

    def do(self, *lines):
        for line in lines:
            answer = self.game.ask(line)
            if not answer['ok']:
                raise Failed(f'{line}: {answer["error"]}')
        return answer['result']

    def stop(self):
        self.problems += [line['text'] for line in self.do('problems')]
        self.game.quit()

    def rooms(self):
        """Those with something to play with."""
        names = [thing['path'].split('/')[0] for thing in self.do('find /Saved') if thing['path'].split('/')[1:] == ['Saved']]
        return [name for name in names if self.props(name)]

    def things(self, room):
        return self.do(f'touchables {room}/Saved') + self.do(f'touchables {room}/Fixed')

    def props(self, room):
        return [thing for thing in self.things(room)
                if thing['at'] and not LEADS_AWAY & set(self.do(f'get {json.dumps(thing["path"])}')['components'])]

    def state(self, room):
        """The names of all that can be carried, and of all that a finger can reach."""
        things = self.things(room)
        return Counter(name(each) for each in things if each['carried']), Counter(name(each) for each in things if each['at'])

    def tap(self, room, spots):
        """Taps each spot once; answers the names of the things that felt it, and where."""
        waiting, felt = list(spots), {}
        for place in 0, 0.5, 1:
            self.do(f'room {room} {place}', 'step 2')
            view = self.do('room')
            for x, y in [spot for spot in waiting if abs(spot[0] - view['camera'][0]) < view['size'][0] / 2 - 0.3]:
                waiting.remove([x, y])
                self.do(f'touch 0 down world {x} {y}', 'step 1', f'touch 0 up world {x} {y}', 'step 1')
                felt |= {name(each): [x, y] for each in self.do('events')
                         if each['event'] in ('OnPointerDown', 'OnTapped') and each['path']}
        return felt

    def tap_all(self, room):
        props = self.props(room)
        for thing in props:
            self.do(f'listen {json.dumps(thing["path"])}')
        return self.tap(room, [thing['at'] for thing in props])


def name(thing):
    return thing['path'].split('/')[-1].split('#')[0]


def story(room, frames=None, usual={}):
    """Taps all, and again when the shows are over.

    With `frames`, the game is paused and restarted that long after the first taps.
    The middle of a thing may lie behind a neighbour, so one that did not answer there is also tapped at its `usual` spot."""
    with tempfile.TemporaryDirectory(prefix='props-') as root:
        play = Play(root)
        play.do(f'room {room} 0', 'step 150')
        before, first = play.state(room), play.tap_all(room)
        if frames:
            play.do(f'step {frames}', 'pause')
            play.stop()
            play.start()
        play.do(f'room {room} 1', f'step {REST}')
        after, second = play.state(room), play.tap_all(room)
        second |= play.tap(room, [spot for thing, spot in usual.items() if thing not in second])
        play.stop()
        return before, after, first, second, play.problems


def faults(room):
    (had, reached), (has, reaches), first, second, problems = story(room)
    usual = {thing: spot for thing, spot in second.items() if thing in first}
    print(f'{room}: {len(usual)} of {len(reached)} kinds of thing answer twice when undisturbed', flush=True)
    yield from (f'undisturbed, logged: {text}' for text in problems)
    for moment, frames in MOMENTS.items():
        _, (kept, free), _, answered, problems = story(room, frames, usual)
        found = {'lost': (had & has) - kept, 'doubled': kept - (had | has), 'hidden or locked': (reached & reaches) - free,
                 'deaf': usual.keys() - answered.keys(), 'logged': problems}
        yield from (f'{moment}, {what}: {sorted(names)}' for what, names in found.items() if names)


if __name__ == '__main__':
    PROGRAM, SCENE = os.path.abspath(sys.argv[1]), sys.argv[2]
    with tempfile.TemporaryDirectory(prefix='props-') as folder:
        survey = Play(folder)
        rooms = sys.argv[3:] or survey.rooms()
        survey.stop()
    with ThreadPoolExecutor(3) as pool:
        found = sum(pool.map(lambda room: [f'{room}, {fault}' for fault in faults(room)], rooms), [])
    if not rooms:
        found = ['no room has anything to play with']
    print(*found, sep='\n')
    sys.exit(1 if found else 0)
