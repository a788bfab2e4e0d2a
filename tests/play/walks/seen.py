#!/usr/bin/env python3
"""Where one sees a thing, a finger takes it: seen.py GAME SCENE [ROOM...]

In every room all that can be carried is looked at, pixel by pixel, but for what lies in it or is worn by it. Most of that takes
a finger, and leaves it to nothing else: neither to what lies on top, nor to clothes, nor to what is buried behind a lens, nor
to furniture.
"""
import sys
import tempfile

from rooms import Play, command_line

LEAST, SHARE = 0.07, 0.55                      # square units that are worth a look; of them
ICE = 'IceGate/Wall/Whole'                     # who is frozen in can be had once it breaks


def faults(play, room):
    for end in 0, 1:
        play.do(f'room {room} {end}', 'step 60')
    reach = {}
    for thing in play.things(room):
        if thing['carried'] and thing['at'] and (answer := play.game.ask(f'reach {thing["path"]}'))['ok']:
            reach[thing['path']] = answer['result']
    for path, whole in reach.items():
        inside = [each for each in reach if each.startswith(f'{path}/')]
        outermost = [each for each in inside if not any(each.startswith(f'{other}/') for other in inside)]
        own, taker = whole['seen'] - sum(reach[each]['seen'] for each in outermost), whole['behind'] or ''
        is_hidden = taker and not taker.endswith(ICE) and '/Stack/' not in path                     # that stands for what lies on top
        if own > LEAST and whole['free'] < SHARE * own and is_hidden:
            yield f'{path}: of {own:.2f} only {whole["free"]:.2f} takes it; {taker}'
    print(f'{room}: {len(reach)} things', flush=True)


def main():
    wanted = command_line()
    with tempfile.TemporaryDirectory(prefix='seen-') as root:
        play = Play(wanted.game, wanted.scene, root)
        rooms = wanted.rooms or play.rooms()
        found = [fault for room in rooms for fault in faults(play, room)]
        play.stop()
    print(*found, *play.problems, sep='\n')
    sys.exit(1 if found or play.problems or not rooms else 0)


if __name__ == '__main__':
    main()
