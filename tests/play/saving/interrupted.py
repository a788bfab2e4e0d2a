#!/usr/bin/env python3
"""Killed while it changes what is saved: interrupted.py GAME STORY [--times 60] [--seed 1]

  kills      in the middle of saves, resets, changes of slot, first starts after an update and films
  changes    only while another child takes its turn

On the stage "killed", where two children play. Whatever was going on has then happened whole or not at all, each child finds
its own rooms, and every doll and toy is in each of their worlds exactly once.
"""
import json
import os
import random
import sys
import time
from collections import Counter

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path[:0] = [HERE, os.path.dirname(HERE)]
from ordeals import demand, shared
from run import Failed
from story import WANTED, Player, tell

PLACES = {'Home': 'Home', 'Village': '2_Village'}
DOLLS, TOYS = ['Sam', 'Mia', 'Nora', 'Poppy'], ['Bear', 'Rabbit', 'Fox', 'Owl']
ROOMS = 'Hall', 'Yard'
FILMS = {'ads': {'mediation': {'interstitial': 'fills', 'filmSeconds': 30}}}


class Child(Player):
    def __init__(self, root, place='Home', before=None):
        super().__init__(root, '--stage', 'killed', '--skip-splash', '--scene', PLACES[place], before=before, **FILMS)
        self.here = place

    def begin(self):
        self.do('settle', 'step 10')
        return self

    def go(self, place):
        self.do(f'scene {PLACES[place]}', 'settle', 'step 10')
        self.here = place

    def send(self, *lines):
        """Without waiting."""
        print(*lines, sep='\n', file=self.process.stdin, flush=True)

    def marks(self):
        """Of which save this place is."""
        found = {self.do(f'get {room}/Saved/Mark ZDIdentifier ID') for room in ROOMS}
        if min(found) >= 100000:               # as the scene built them
            return 0
        if len(found) > 1:
            raise Failed(f'the rooms of {self.here} are of several saves: {found}')
        return found.pop()

    def world(self):
        """What each place shows, and who and what lives in it. Nothing may be seen twice, or live in two places."""
        marks, homes = {}, Counter()
        for place in sorted(PLACES, key=lambda each: each != self.here):
            if place != self.here:
                self.go(place)
            marks[place] = self.marks()
            for name in DOLLS + TOYS:
                paths = self.paths(name)
                if len(paths) > 1:
                    raise Failed(f'{place} has {name} {len(paths)} times: {paths}')
                if paths and self.do(f'get {paths[0]} ZDShareItem shareInformations')['currentGame'] == place:
                    homes[name] += 1
        demand(homes, Counter(DOLLS + TOYS), 'who and what is in the world')
        demand([line['text'] for line in self.do('problems')], [], 'problems')
        return marks

    def take(self, number):
        """Somebody moves here, or gets a toy to take along, and the rooms are marked."""
        doll = CHANCE.choice([each for each in DOLLS if self.paths(each)])
        self.do(f'call {doll} ZDShareItem UpdateCurrentGame', *(f'set {room}/Saved/Mark ZDIdentifier ID {number}' for room in ROOMS))


def slot(root):
    with open(os.path.join(root, 'games/game/files/settings.json')) as file:
        return json.load(file)['TargetSaveSlotID']


def clutter(root):
    """Rooms that the game once had make a deletion long enough to be hit. Answers the first file that goes."""
    for number in range(1000):
        with open(shared(root, 'Home', f'Old{number}.roominfo'), 'w') as file:
            file.write('old')
    return shared(root, 'Home', 'Old0.roominfo')


def kills(root, names=('save', 'trip', 'film', 'save', 'reset', 'change', 'film', 'update')):
    global CHANCE
    CHANCE = random.Random(WANTED.seed)
    lasts, outcomes, given = {}, Counter(), Counter()
    fresh = {place: 0 for place in PLACES}

    # A second child, who has a game of its own.
    app = Child(root).begin()
    app.do('room MainMenu', 'step 160', 'tap SlotButton', 'step 40', 'tap NewSlot', 'step 40', 'tap ProfileEditor/Panel/Name', 'type "Zoe\\n"',
           'tap Panel/Save', 'step 3', 'settle', 'step 160', 'pause')
    app.kill()
    known, child = dict(fresh), slot(root)
    worlds = {}                                # by child, as it left them

    def save(app, number):
        app.take(number)
        here = [name for name in DOLLS + TOYS if f'Hall/Saved/{name}' in app.paths(name)]
        if len(set(here) & set(DOLLS)) and len(set(here) & set(TOYS)):
            app.do('room Hall 0', 'step 10')
            x, y, _ = app.do(f'get {here[0]}/Look/Sprites/LeftHand')['position']
            app.do(f'carry {here[-1]} to {x} {y}')
            given[f'{here[0]}/' in app.paths(here[-1])[0]] += 1
        return ['pause'], {**known, app.here: number}

    def trip(app, number):
        app.take(number)
        return ['pause', f'scene {CHANCE.choice(list(PLACES.values()))}', 'step 5'], {**known, app.here: number}

    def reset(app, number):
        return ['call GameManager ZDGameManager ResetGame', 'settle', 'step 5'], fresh

    def change(app, number):
        if app.here != 'Home':
            app.go('Home')
        app.take(number)
        app.do('room MainMenu', 'step 160', 'tap SlotButton', 'step 40')
        return [*app.finger('tap Card2/Face'), 'step 3', 'settle', 'step 5'], {**known, 'Home': number}

    def film(app, number):
        nonlocal known
        app.do('step 200')                     # until there is one
        app.take(number)
        demand(app.do('call Ads/Interstitials InterstitialAdsBehaviour ShowFakeInterstitial'), True, 'a film')
        app.do('step 50')
        wanted = {**known, app.here: number}
        if CHANCE.random() < 0.5:              # killed while it begins
            return ['step 30', 'pause'], wanted
        app.do('step 30', 'pause')
        known = wanted
        return [], wanted

    def update(app, number):
        """The save is of an older build. Whenever the start is cut off, the next one goes on with it."""
        app.kill()
        with open(shared(root, 'Home', 'Save.json')) as file:
            record = json.loads(file.read().split('\n')[1])
        with open(shared(root, 'Home', 'Save.json'), 'w') as file:
            file.write('versioning\n' + json.dumps({**record, 'recievedGameUpdates': [1]}))
        app.__init__(root)
        return ['settle', 'step 5'], fresh

    acts = [{'save': save, 'trip': trip, 'film': film, 'reset': reset, 'change': change, 'update': update}[name] for name in names]
    times = WANTED.times or 60
    for number in range(1, times + 2):
        # Only Home looks for updates, and every start of the game is one of Home.
        app = Child(root, 'Home' if number == 1 or act is update else CHANCE.choice(list(PLACES))).begin()
        try:
            now = app.world()
            if number > 1:
                is_new = now == wanted
                if slot(root) != child:        # saved, and put aside whole
                    worlds[child], is_new = wanted, True
                    demand((act, now), (change, worlds.get(slot(root), fresh)), 'the world of the other child')
                elif not is_new and (now != known or act is update):
                    raise Failed(f'the world is {now}, not {known} or {wanted}')
                outcomes[act.__name__, 'new' if is_new else 'old'] += 1
                if act in lasts:
                    lasts[act] = lasts[act] * (0.6 if is_new else 1.7)  # so the kills keep falling inside, however busy the machine is
            known, child = now, slot(root)
            act = acts[number % len(acts)]
            first = clutter(root) if act in (reset, update) and CHANCE.random() < 0.5 else None
            lines, wanted = act(app, number)
            start = time.monotonic()
            app.send(*lines)
            if first:                          # in the middle of the deletion
                while os.path.exists(first) and time.monotonic() < start + 60:
                    pass
            elif lines and act not in lasts:
                for _ in lines:
                    app.process.stdout.readline()
                lasts[act] = time.monotonic() - start
            elif lines:
                time.sleep(CHANCE.uniform(0, 1.3 * lasts[act]))
            app.kill()
        except Failed as failure:
            raise Failed(f'after kill {number - 1}, {act.__name__ if number > 1 else "the start"}: {failure}')
    print(f'{times} kills:', ', '.join(f'{name} {which} {count}' for (name, which), count in sorted(outcomes.items())), f'; {given[True]} toys put into hands')


def changes(root):
    kills(root, ['change'])


if __name__ == '__main__':
    tell(kills, changes)
