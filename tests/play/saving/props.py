#!/usr/bin/env python3
"""Every prop of a location comes through a save in the middle of its show: props.py GAME SCENE [ROOM...]

Nothing is listed here: the game is asked for its rooms, for what takes fingers in them and for what fits where.
Shows are set going in two ways, screen by screen: by tapping everything, and by carrying to each socket and hover
region something that fits it. Each way is played three times, on fresh files: undisturbed, and with a pause and a
restart early and late in the shows. The undisturbed play tells what happens by design, such as a thing being used
up or shut away.
"""
import glob
import json
import os
import sys
import tempfile
from collections import Counter
from concurrent.futures import ThreadPoolExecutor

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, os.path.dirname(HERE))
from run import Game

MOMENTS = {'early': 3, 'late': 60}             # frames between the lifting of the fingers and the pause
REST = 420                                     # frames in which every show ends
SCREENS = 0, 0.5, 1                            # places of the camera that together show a room
FINGERS = 8
BESIDE = (0, 0), (0, 0.42), (-0.42, 0), (0.42, 0), (0, -0.42)      # still inside the smallest touch box
LEADS_AWAY = {'ZDRoomNavigator', 'ZDCWizardOpenMainScene', 'ZDArrow', 'ZDCFairyOwlStarter'}   # the owl darkens its room for good; see fairy/owl.py
LEADS_AWAY |= {'TorvaneButton'}                # to a gate for grown-ups
HIDES_ANEW = {'RuneCircle'}                    # every start hides its mannequins, although they are saved
BY_LOT = ('Icicle', 'TroughCarrot')            # how the names of spots begin that show and hide at random


def open_locks(root):
    """Those of the attic, whose films take the whole screen. The tests of the rewards play them."""
    opened = os.path.join(root, 'shared', 'UnlockTagsBehaviour')
    os.makedirs(opened)
    for tag in glob.glob(os.path.join(HERE, '../../../content/home/attic/tags/*.json')):
        with open(tag) as file:
            open(os.path.join(opened, json.load(file)['_GUID']), 'w').close()


class Play:
    def __init__(self, root):
        open_locks(root)
        self.root, self.problems = root, []
        self.start()

    def start(self):
        small = os.path.join(HERE, '..', 'devices', 'Small.json')
        self.game = Game(PROGRAM, self.root, ['--scene', SCENE, '--skip-splash', '--device', small])
        self.do('settle', 'step 10', 'seed 1')
        self.game.ask('set CurrentDay ScriptableIntValue _value 7')  # no daily reward over the room

    def do(self, *lines):
        return self.game.do(*lines)

    def stop(self):
        self.problems += [line['text'] for line in self.do('problems')]
        self.game.quit()

    def rooms(self):
        """Those with something to play with."""
        names = [thing['path'].split('/')[0] for thing in self.do('find /Saved') if thing['path'].split('/')[1:] == ['Saved']]
        return [name for name in names if self.props(name)]

    def things(self, room):
        things = self.do(f'touchables {room}/Saved') + self.do(f'touchables {room}/Fixed')
        return [each for each in things if not name(each).startswith(BY_LOT)]

    def props(self, room):
        things = self.things(room)
        return [thing for thing in things if thing['at'] and not LEADS_AWAY & set(self.do(f'get {json.dumps(thing["path"])}')['components'])]

    def state(self, room):
        """The names of all that can be carried, and of all that a finger can reach."""
        things = self.things(room)
        return Counter(name(each) for each in things if each['carried']), Counter(name(each) for each in things if each['at'])

    def look(self, room, place):
        """Moves the camera there; answers a test for the spots that a finger can reach without moving it on."""
        place = 0.5 if room == 'MainMenu' else place  # a title does not slide
        view = self.do(f'room {room} {place}', 'step 2', 'room')
        middle, half = view['camera'][0], view['size'][0] / 2
        is_under_promotion = lambda spot: spot[0] > middle + half - 1.7 and spot[1] > 8.5
        return lambda spot: abs(spot[0] - middle) < half - 0.3 and 0 < spot[1] < 10 and not is_under_promotion(spot)

    def touch(self, action, spots):
        self.do(*(f'touch {finger} {action} world {x} {y}' for finger, (x, y) in enumerate(spots)), 'step 1')

    def tap(self, spots):
        for first in range(0, len(spots), FINGERS):
            for action in 'down', 'up':
                self.touch(action, spots[first:first + FINGERS])

    def carry(self, ways):
        """All at once. Each is held over its goal for a moment, which is what hover regions wait for."""
        self.touch('down', [start for start, _ in ways])
        self.do('step 18')
        for step in range(1, 13):
            self.touch('move', [[a + (b - a) * step / 12 for a, b in zip(*way)] for way in ways])
        self.do('step 30')
        self.touch('up', [goal for _, goal in ways])

    def answers(self, room, spots, uncover=False):
        """Taps each spot by itself; answers the names of the things that felt it, and where.

        With `uncover`, what lies on top there is first carried aside."""
        waiting, felt = list(spots), {}
        for place in SCREENS if spots else []:
            for spot in list(filter(self.look(room, place), waiting)):
                waiting.remove(spot)
                if uncover:
                    self.carry([(spot, [spot[0] - 1.5, 0.5])])
                self.tap([spot])
                felt |= {name(each): spot for each in self.do('events')
                         if each['event'] in ('OnPointerDown', 'OnTapped') and each['path']}
        return felt

    def all_answers(self, room):
        props = self.props(room)
        for thing in props:
            self.do(f'listen {json.dumps(thing["path"])}')
        return self.answers(room, [thing['at'] for thing in props])


def name(thing):
    return thing['path'].split('/')[-1].split('#')[0]


def tapping(play, room, carried=True):
    """A plan: for each screen, the spots to tap."""
    waiting, plan = [thing['at'] for thing in play.props(room) if carried or not thing['carried']], []
    for place in SCREENS:
        spots = list(filter(play.look(room, place), waiting))
        waiting = [spot for spot in waiting if spot not in spots]
        plan += [(place, Play.tap, spots)] if spots else []
    return plan


def carrying(play, room):
    """A plan: for each screen, from where to where. Doors are opened and machines switched on first.

    The choosiest receivers are served first, and of several with one name and one choice only the first."""
    for place, act, spots in tapping(play, room, carried=False):
        play.look(room, place)
        act(play, spots)
    play.do('step 90')
    free = {thing['path']: thing['at'] for thing in play.props(room) if thing['carried']}
    receivers = sorted((each for each in play.do(f'receivers {room}') if each['at']), key=lambda each: len(each['fits']))
    plan, served = [], set()
    for place in SCREENS:
        is_near, ways = play.look(room, place), []
        for receiver in receivers:
            kind = name(receiver), len(receiver['fits'])
            fits = [path for path in receiver['fits'] if path in free and is_near(free[path])
                    and not receiver['path'].startswith(path + '/') and not path.startswith(receiver['path'] + '/')]
            if fits and is_near(receiver['at']) and kind not in served and len(ways) < FINGERS:
                served.add(kind)
                ways.append((free.pop(fits[0]), receiver['at']))
        plan += [(place, Play.carry, ways)] if ways else []
    return plan


def story(room, planner, frames=None, usual={}):
    """Follows the plan, and taps all when the shows are over.

    With `frames`, the game is paused and restarted that long after each screen.
    The middle of a thing may lie behind a neighbour, so one that did not answer there is also tapped around its `usual` spot,
    and at last under what covers that spot, or its present one."""
    with tempfile.TemporaryDirectory(prefix='props-') as root:
        play = Play(root)
        play.do(f'room {room} 0', 'step 150')
        # No save keeps the fixed part: what is hidden there at a start, like the way through a gate, is so after a restart.
        anew = play.things(room) if room in HIDES_ANEW else play.do(f'touchables {room}/Fixed')
        unsaved = Counter(name(each) for each in anew if not each['at'])
        plan = planner(play, room)
        had, reached = play.state(room)
        before = had, reached - unsaved
        for place, act, spots in plan:
            play.look(room, place)
            act(play, spots)
            play.do(f'step {frames or MOMENTS["late"]}')
            if frames:
                play.do('pause')
                play.stop()
                play.start()
        play.do(f'room {room} 1', f'step {REST}')
        after, answered = play.state(room), play.all_answers(room)
        for right, up in BESIDE:
            answered |= play.answers(room, [[x + right, y + up] for thing, (x, y) in usual.items() if thing not in answered])
        answered |= play.answers(room, [spot for thing, spot in usual.items() if thing not in answered], uncover=True)
        moved = [thing['at'] for thing in play.props(room) if name(thing) in usual.keys() - answered.keys()]
        answered |= play.answers(room, moved, uncover=True)
        play.stop()
        return before, after, answered, play.problems, sum(len(spots) for _, _, spots in plan)


def faults(room, planner):
    (had, reached), (has, reaches), usual, problems, deeds = story(room, planner)
    usual = {thing: spot for thing, spot in usual.items() if thing in reached}
    print(f'{room}, {planner.__name__} {deeds}: {len(usual)} of {len(reached)} kinds of thing answer afterwards', flush=True)
    found = [f'undisturbed, logged: {text}' for text in problems]
    if reached and not usual:
        found.append('undisturbed, nothing answers: something covers the room, and would hide every other fault')
    for moment, frames in MOMENTS.items() if deeds else []:
        _, (kept, free), answered, problems, _ = story(room, planner, frames, usual)
        kinds = {'lost': (had & has) - kept, 'doubled': kept - (had | has), 'hidden or locked': (reached & reaches) - free,
                 'deaf': usual.keys() - answered.keys(), 'logged': problems}
        found += [f'{moment}, {what}: {sorted(names)}' for what, names in kinds.items() if names]
    return [f'{room}, {planner.__name__}, {fault}' for fault in found]


if __name__ == '__main__':
    PROGRAM, SCENE = os.path.abspath(sys.argv[1]), sys.argv[2]
    with tempfile.TemporaryDirectory(prefix='props-') as folder:
        survey = Play(folder)
        rooms = sys.argv[3:] or survey.rooms()
        survey.stop()
    with ThreadPoolExecutor(3) as pool:
        found = sum(pool.map(lambda job: faults(*job), [(room, way) for room in rooms for way in (tapping, carrying)]), [])
    if not rooms:
        found = ['no room has anything to play with']
    print(*found, sep='\n')
    sys.exit(1 if found else 0)
