#!/usr/bin/env python3
"""Two children who play in turns: turns.py GAME STORY [--times 10] [--seed 1]

  turns      each moves dolls and toys about and changes what stands fixed, in both places of the stage "killed", and finds
             all of it again when its next turn comes
  full       the disk is full, and says so to who makes a slot or picks one
  update     it is full when the game has new pictures, and has room again before the child stops
"""
import glob
import os
import random
import resource
import signal
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path[:0] = [HERE, os.path.dirname(HERE)]
from damage import left
from interrupted import PLACES, ROOMS, Child
from ordeals import demand
from story import WANTED, Player, tell


def seen(app):
    """Where everything is, once the dolls that nobody sees have left the shelf."""
    app.do('pause', 'resume', 'settle', 'step 10')
    return left(app)


def turns(root):
    chance = random.Random(WANTED.seed)
    app = Child(root).begin()
    app.do('room MainMenu', 'step 160', 'tap SlotButton', 'step 40', 'tap NewSlot', 'step 40', 'tap ProfileEditor/Panel/Name', 'type "Zoe\\n"',
           'tap Panel/Save', 'step 3', 'settle', 'step 160')
    worlds, lasts = {}, {}
    for turn in range(2 * (WANTED.times or 10)):
        who = app.do('get SlotButton/Name Label text')
        if who in worlds:
            demand(seen(app), worlds[who], f'the world of {who} in turn {turn}')
        for place in PLACES:
            app.go(place)
            demand(app.do('get LastRoom ScriptableStringValue _value'), lasts.get((who, place), ''), f'where the title of {place} leads {who}')
            app.do('room Hall 0', 'step 10')
            for thing in chance.sample(['Sam', 'Mia', 'Bear', 'Rabbit'] if place == 'Home' else ['Nora', 'Poppy', 'Fox', 'Owl'], 2):
                app.do(f'carry {thing} to {chance.uniform(49, 56)} {chance.uniform(0.8, 2)}')
            if place == 'Home' and chance.random() < 0.5:
                app.do('tap Clown', 'step 60')
            lasts[who, place] = chance.choice(ROOMS)
            app.do(f'room {lasts[who, place]} 0', 'step 10', 'pause', 'resume', 'settle', 'step 10')
        app.go('Home')
        worlds[who] = seen(app)
        demand([line['text'] for line in app.do('problems')], [], f'problems in turn {turn}')
        app.go('Home')
        app.do('room MainMenu', 'step 160', 'tap SlotButton', 'step 40', 'tap Card2/Face', 'step 3', 'settle', 'step 160')
    demand(len(worlds), 2, 'children')

    rooms = lambda: glob.glob(os.path.join(root, 'shared', 'v4-children', '*', '*', '*.roominfo'))
    demand(len(rooms()) > 0, True, 'rooms of the child who does not play')
    app.do('tap SlotButton', 'step 40', 'tap Card2/Delete', 'step 40', 'call DeleteQuestion DeleteGamePopup Accept', 'step 10')
    demand(rooms(), [], 'rooms of a child who was deleted')


def deaf():
    """Not even the log may grow."""
    signal.signal(signal.SIGXFSZ, signal.SIG_IGN)
    os.dup2(os.open(os.devnull, os.O_WRONLY), 2)


def fill_disk():
    deaf()
    resource.setrlimit(resource.RLIMIT_FSIZE, (0, resource.RLIM_INFINITY))


def full(root):
    def limit(size):
        resource.prlimit(app.process.pid, resource.RLIMIT_FSIZE, (size, resource.RLIM_INFINITY))

    def refused(thing):
        """Says so, and nothing else has happened."""
        limit(10)
        app.do(f'tap {thing}', 'step 40')
        demand((app.do('get FullDisk')['active'], app.do('get Busy')['active']), (True, False), f'the message, and the wait, after {thing}')
        limit(resource.RLIM_INFINITY)
        app.picture(f'full-{thing.split("/")[0]}')
        app.do('tap FullDisk/Close', 'step 10')

    app = Child(root, before=deaf).begin()
    app.do('room Hall 0', 'step 10', 'carry Bear to 52 1', 'room MainMenu', 'step 160', 'tap SlotButton', 'step 40', 'tap NewSlot', 'step 40')
    refused('Panel/Save')
    demand(app.do('get ProfileEditor')['active'], True, 'the editor is still there')
    app.do('tap Panel/Save', 'step 3', 'settle', 'step 160')
    demand(app.do('get Bear')['position'][0] < 53, False, 'the second child has the rooms of the first')
    app.go('Village')
    app.do('pause', 'resume', 'settle', 'step 10')
    app.go('Home')
    app.do('room MainMenu', 'step 160', 'tap SlotButton', 'step 40')
    visitors = app.paths('Nora')
    refused('Card2/Face')
    demand((app.do('get Card1/Edit')['active'], len(app.paths('Nora')), len(visitors)), (True, 1, 1), 'who plays goes on, with her visitor')
    app.do('tap Card2/Face', 'step 3', 'settle', 'step 160')
    demand(round(app.do('get Bear')['position'][0]), 52, 'where the first child left the bear')


def update(root):
    def begin(*options, before=None):
        app = Player(root, '--skip-splash', *options, before=before)
        app.do('settle', 'step 90', 'room Living 1', 'step 10')
        return app

    def place(app):
        return round(app.do('get StarShape')['position'][0])

    app = begin()
    app.do('carry StarShape to 118 0.6')
    app.quit()
    app = begin('--stage', 'saving', before=fill_disk)
    demand(place(app), 118, 'where the child left the star')
    app.do('carry StarShape to 116 0.6')
    left = place(app)
    app.do('pause', 'resume', 'settle', 'step 10')
    demand(place(app), left, 'where it is after a pause')
    resource.prlimit(app.process.pid, resource.RLIMIT_FSIZE, (resource.RLIM_INFINITY, resource.RLIM_INFINITY))
    app.quit()
    for options in ('--stage', 'saving'), ():
        app = begin(*options)
        demand(place(app), left, 'where it is on the next day')
        demand([line['text'] for line in app.do('problems')], [], 'problems')
        app.quit()


if __name__ == '__main__':
    tell(turns, full, update)
