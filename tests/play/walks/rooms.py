"""What the walks through every room share. They list nothing: the game is asked for its rooms, and for what takes
fingers in them."""
import argparse
import glob
import json
import math
import os
import re
import sys
import tempfile
from collections import Counter
from concurrent.futures import ThreadPoolExecutor

HERE = os.path.dirname(os.path.dirname(os.path.abspath(__file__)))       # where all plays are
sys.path.append(HERE)
from run import Game  # noqa: E402

SCREENS = 0, 0.5, 1                            # places of the camera that together show a room
FINGERS = 8
BESIDE = (0, 0), (0, 0.42), (-0.42, 0), (0.42, 0), (0, -0.42)      # still inside the smallest touch box
LEADS_AWAY = {'ZDRoomNavigator', 'ZDCWizardOpenMainScene', 'ZDArrow', 'ZDCFairyOwlStarter'}   # the owl darkens its room for good; see fairy/owl.py
LEADS_AWAY |= {'TorvaneButton'}                # to a gate for grown-ups
BY_LOT = 'Icicle', 'TroughCarrot', 'DarkWindow'  # how the names of spots begin that show and hide at random

# A cart drives off with its door, and the balloon with who boards it; eggs and a cocoon hatch, what was buried is dug out, flowers are picked,
# a puzzle opens the wardrobe behind it, a roll of paper ends, the glass before the extinguisher breaks, and a
# television goes down behind its stage.
USED_UP = re.compile('/Corner/Cart(/|$)|/TakeOff$|Nest/Egg$|Cocoon/Cocoon$|/DigSpot$|FlowerBed/Flowers$|Wardrobe/Board/|PaperHolder/Tear$|/FireCase$|/Devices/TV$')


def open_locks(root, until=b''):
    """Those of the attic, whose films take the whole screen. The tests of the rewards play them. For good, or until a time as
    the game notes it."""
    opened = os.path.join(root, 'shared', 'UnlockTagsBehaviour')
    os.makedirs(opened, exist_ok=True)
    for tag in glob.glob(os.path.join(HERE, '../../content/home/attic/tags/*.json')):
        with open(tag) as file:
            name = json.load(file)['_GUID']
        with open(os.path.join(opened, name), 'wb') as file:
            file.write(until)


def add_things(scene, folder, *things):
    """Writes the scene as it is shipped, and these things, into a folder for `--more-content`."""
    shipped, *_ = (path for place in ('../../content', '../stages') for path in glob.glob(os.path.join(HERE, f'{place}/**/{scene}.json'), recursive=True))
    with open(shipped) as file, open(os.path.join(folder, f'{scene}.json'), 'w') as out:
        out.write(', '.join([file.read().rstrip().removesuffix(']'), *map(json.dumps, things)]) + ']')


class Play:
    """A location on a small screen, its locks open: what is in its rooms, and fingers for it."""

    def __init__(self, program, scene, root, options=()):
        open_locks(root)
        self.program, self.scene, self.root, self.options, self.problems = program, scene, root, options, []
        self.start()

    def start(self):
        small = os.path.join(HERE, 'devices', 'Small.json')
        self.game = Game(self.program, self.root, ['--scene', self.scene, '--skip-splash', '--device', small, *self.options])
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
        paths = Counter(thing['path'] for thing in things)  # two of a kind may lie on one floor
        components = lambda path: self.do(f'get {json.dumps(path + "#1" * (paths[path] > 1))}')['components']
        return [thing for thing in things if thing['at'] and not LEADS_AWAY & set(components(thing['path']))]

    def named(self, called):
        """All that are called so, each with a path that names only it."""
        found = [each for each in self.do(f'find {called}') if name(each) == called]
        alike, seen = Counter(each['path'] for each in found), Counter()
        for each in found:
            seen[each['path']] += 1
            yield {**each, 'path': each['path'] + f'#{seen[each["path"]]}' * (alike[each['path']] > 1)}

    def toys(self, room):
        """The paths of all that can only be tapped there, but for parts of what can be carried."""
        carried = tuple(thing['path'] + '/' for thing in self.things(room) if thing['carried'])
        return {thing['path'] for thing in self.props(room) if not thing['carried'] and not thing['path'].startswith(carried)}

    def lost_toys(self, room, before):
        """Those that are gone, unless the thing has other parts to tap in their place, as a shell that stands open now."""
        now = self.toys(room)
        things = {path.rpartition('/')[0] for path in now if path.count('/') > 2}
        return sorted(path for path in before - now if path.rpartition('/')[0] not in things and not USED_UP.search(path))

    def state(self, room):
        """The names of all that can be carried, and of all that a finger can reach."""
        things = self.things(room)
        return Counter(name(each) for each in things if each['carried']), Counter(name(each) for each in things if each['at'])

    def waiting(self, room):
        """The names of what waits its turn where things are dealt at random, as in the spring of the gem cave."""
        pools = {thing['path'].rpartition('/')[0] for thing in self.things(room) if '/Pool/' in thing['path'] and not thing['at']}
        is_by_lot = lambda pool: self.game.ask(f'get {json.dumps(pool.rpartition("/")[0])} ZDConstantSpawner randomItem').get('result')
        dealt = tuple(pool + '/' for pool in pools if is_by_lot(pool))
        return {name(thing) for thing in self.things(room) if thing['path'].startswith(dealt)}

    def is_taking(self, room, path):
        """Whether a place is neither hidden nor closed, in whatever way."""
        return any(each['path'] == path and each['at'] for each in self.do(f'receivers {room}'))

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


def tips(reach):
    """The lower and the upper end of what is long, such as a spoon or a bottle, as `reach` tells them; none of all else."""
    ends = reach['ends'] or [[0, 0]] * 4
    pair = max(ends[:2], ends[2:], key=lambda pair: math.dist(*pair))
    length = math.dist(*pair)
    return sorted(pair, key=lambda end: end[1]) if length > 0.7 and reach['free'] < length ** 2 / 2 else []


def too_few(room, touched, things):
    """A walk passes over what a finger does not reach. That may be some of a room, and never most of it."""
    if touched < things / 2:
        yield f'{room}: a finger gets only {touched} of {things} things'


def losses(play, room, before):
    """What was there to be tapped before a walk has to be there after the last show."""
    for _ in range(4):
        if not (lost := play.lost_toys(room, before)):
            return
        play.do(f'room {room} 0.5', 'step 300')
    yield from (f'{path} is gone' for path in lost)


def command_line():
    """Of a walk: GAME SCENE [--every N] [ROOM...]."""
    parser = argparse.ArgumentParser()
    parser.add_argument('game', type=os.path.abspath)
    parser.add_argument('scene')
    parser.add_argument('rooms', nargs='*')
    parser.add_argument('--every', type=int, default=1)
    return parser.parse_args()


def tell_faults(find, *things):
    """Runs a walk as its command line says. `find(play, room, every)` yields the faults of a room. The things stand in the
    scene beside its own."""
    wanted = command_line()
    with tempfile.TemporaryDirectory(prefix='walk-') as root:
        add_things(wanted.scene, root, *things)
        play = Play(wanted.game, wanted.scene, root, ['--more-content', root])
        rooms = wanted.rooms or play.rooms()
        found = []
        for room in rooms:
            toys = play.toys(room)
            found += [*find(play, room, wanted.every), *losses(play, room, toys)]
        play.stop()
    print(*found, *play.problems, sep='\n')
    sys.exit(1 if found or play.problems or not rooms else 0)


def tell_faults_of_ways(program, scene, find, ways):
    """Plays each room in each of several ways, every time on fresh files. The command line may name some rooms after the
    scene. `find(room, way)` answers the faults."""
    rooms = sys.argv[3:]
    if not rooms:
        with tempfile.TemporaryDirectory(prefix='walk-') as root:
            survey = Play(program, scene, root)
            rooms = survey.rooms()
            survey.stop()
    with ThreadPoolExecutor(3) as pool:
        found = sum(pool.map(lambda job: find(*job), [(room, way) for room in rooms for way in ways]), [])
    print(*found, sep='\n')
    sys.exit(1 if found or not rooms else 0)
