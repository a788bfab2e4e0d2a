#!/usr/bin/env python3
"""The tune stays to be heard over a lively child: mix.py GAME

Ten quick taps on one thing, then as many things as a child has fingers fall at once. All sounds together must fit
into the loudspeaker nearly as they are: else everything, the tune too, would be turned down. Then the dolls land one by
one, on the sofa and beside it, and none is much louder than the others.
"""
import os
import sys
import tempfile

from rooms import Play

FINGERS = 10
ROOM = 'Living'
DOLLS = 'Mia', 'Sam', 'Nora', 'Ben'
LOUDEST = 0.6                                  # of the loudspeaker, with the tune; two voices at once reach more


def grips(play):
    """Where fingers take the carried things that are in view."""
    is_in_view = play.look(ROOM, 0.5)
    reaches = [play.do(f'reach {thing["path"]}') for thing in play.props(ROOM) if thing['carried'] and is_in_view(thing['at'])]
    return [reach['at'] for reach in reaches if reach['free'] > 0.05][:FINGERS]


def landings(play, root):
    """The peak of each."""
    x, y, _ = play.do('get Sofa/Middle')['position']
    for doll in DOLLS:
        for way in -2, 0, -2, 2:
            start = play.do(f'reach {doll}')['at']
            play.do('record')
            play.carry([[start, (x + way, y + 2)]])
            play.do('step 90')
            yield f'{doll} {way}', play.do(f'record {root}/landing.wav')['peak']


def main(program):
    with tempfile.TemporaryDirectory(prefix='mix-') as root:
        play = Play(os.path.abspath(program), 'Home', root)
        taken = grips(play)
        play.do('record')
        for _ in range(10):
            play.tap(taken[:1])
            play.do('step 5')
        taps = play.do(f'record {root}/taps.wav')
        play.do('record')
        play.carry([[(x, y), (x, min(y + 3, 8))] for x, y in taken])
        play.do('step 90')
        falls = play.do(f'record {root}/falls.wav')
        peaks = dict(landings(play, root))
        play.stop()
    print(f'{len(taken)} things\n{taps}\n{falls}\n{peaks}')
    is_heard = min(taps['peak'], falls['peak']) > 0
    are_alike = max(peaks.values()) < LOUDEST
    return len(taken) == FINGERS and is_heard and taps['lowest_gain'] == 1 and falls['pressed'] == 0 and are_alike and not play.problems


if __name__ == '__main__':
    sys.exit(0 if main(sys.argv[1]) else 1)
