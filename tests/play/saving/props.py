#!/usr/bin/env python3
"""Every prop of a location comes through a save in the middle of its show: props.py GAME SCENE [ROOM...]

Nothing is listed here: the game is asked for its rooms, for what takes fingers in them and for what fits where.
Shows are set going in two ways, screen by screen: by tapping everything, and by carrying to each socket and hover
region something that fits it. Each way is played three times, on fresh files: undisturbed, and with a pause and a
restart early and late in the shows. The undisturbed play tells what happens by design, such as a thing being used
up or shut away.
"""
import os
import sys
import tempfile
from collections import Counter

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), '../walks'))
from rooms import BESIDE, FINGERS, SCREENS, Play, name, tell_faults_of_ways

MOMENTS = {'early': 3, 'late': 60}             # frames between the lifting of the fingers and the pause
REST = 420                                     # frames in which every show ends
HIDES_ANEW = {'RuneCircle'}                    # every start hides its mannequins, although they are saved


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
                middle = free.pop(fits[0])
                ways.append((play.do(f'reach {fits[0]}')['at'] or middle, receiver['at']))
        plan += [(place, Play.carry, ways)] if ways else []
    return plan


def story(room, planner, frames=None, usual={}):
    """Follows the plan, and taps all when the shows are over.

    With `frames`, the game is paused and restarted that long after each screen.
    The middle of a thing may lie behind a neighbour, so one that did not answer there is also tapped around its `usual` spot,
    and at last under what covers that spot, or its present one."""
    with tempfile.TemporaryDirectory(prefix='props-') as root:
        play = Play(PROGRAM, SCENE, root)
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
        after, waiting, answered = play.state(room), play.waiting(room), play.all_answers(room)
        everywhere = Counter(name(each) for each in play.do('find /'))  # what was thrown away comes home later
        for right, up in BESIDE:
            answered |= play.answers(room, [[x + right, y + up] for thing, (x, y) in usual.items() if thing not in answered])
        answered |= play.answers(room, [spot for thing, spot in usual.items() if thing not in answered], uncover=True)
        for thing in usual.keys() - answered.keys():
            # First at once: spiders crawl on. At last when one that a tap has driven away is back.
            for uncover, frames in (False, 0), (True, 0), (False, 900):
                play.do(f'step {frames}')
                answered |= play.answers(room, [each['at'] for each in play.props(room) if name(each) == thing], uncover)
        play.stop()
        return before, after, waiting, everywhere, answered, play.problems, sum(len(spots) for _, _, spots in plan)


def faults(room, planner):
    (had, reached), (has, reaches), waited, usually, usual, problems, deeds = story(room, planner)
    usual = {thing: spot for thing, spot in usual.items() if thing in reached}
    print(f'{room}, {planner.__name__} {deeds}: {len(usual)} of {len(reached)} kinds of thing answer afterwards', flush=True)
    found = [f'undisturbed, logged: {text}' for text in problems]
    if reached and not usual:
        found.append('undisturbed, nothing answers: something covers the room, and would hide every other fault')
    for moment, frames in MOMENTS.items() if deeds else []:
        _, (kept, free), waiting, everywhere, answered, problems, _ = story(room, planner, frames, usual)
        waiting = waiting if len(waiting) <= len(waited) else set()  # others may be out, but not fewer
        kinds = {'lost': (had & has) - kept, 'doubled': (kept - (had | has)) & (everywhere - usually),
                 'hidden or locked': ((reached & reaches) - free).keys() - waiting,
                 'deaf': usual.keys() - answered.keys() - waiting, 'logged': problems}
        found += [f'{moment}, {what}: {sorted(names)}' for what, names in kinds.items() if names]
    return [f'{room}, {planner.__name__}, {fault}' for fault in found]


if __name__ == '__main__':
    PROGRAM, SCENE = os.path.abspath(sys.argv[1]), sys.argv[2]
    tell_faults_of_ways(PROGRAM, SCENE, faults, (tapping, carrying))
