#!/usr/bin/env python3
"""No room asks too much of a weak device: drawing.py GAME [LOCATION...]

From its left end, middle and right end, every room is drawn with few calls and little overdraw, and a picture is drawn
again only when something in it can be seen to change.
"""
import os
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor

from run import Game

SMALL = os.path.join(os.path.dirname(os.path.abspath(__file__)), 'devices', 'Small.json')  # draws sooner, and as much
LOCATIONS = 'Home', '1_Castle', '2_Village', '3_Wizard', '4_Fairy', 'GemCraftingScene', 'RunicRoomScene'
MOST_CALLS, MOST_SCREENS = 40, 2.5
MOVING = 8  # so many pictures in a row that all look alike were drawn for nothing


def faults(program, location):
    with tempfile.TemporaryDirectory(prefix='drawing-') as root:
        game = Game(program, root, ['--skip-splash', '--scene', location, '--device', SMALL])
        shot = os.path.join(root, 'before.png')

        def ask(*lines):
            for line in lines:
                answer = game.ask(line)
                if not answer['ok']:
                    raise SystemExit(f'{location}, {line}: {answer["error"]}')
            return answer['result']

        def is_drawn_for_nothing():
            before = ask('stats')['pictures']
            for step in range(MOVING):
                if ask('step 1', 'stats')['pictures'] == before + step:
                    return False
            ask(f'screenshot {shot}')
            return all(ask('step 4') and game.ask(f'compare {shot}')['ok'] for _ in range(MOVING))

        ask('settle', 'step 10')
        game.ask('set CurrentDay ScriptableIntValue _value 7')  # no daily reward over the room
        rooms = [thing['path'].split('/')[0] for thing in ask('find /Saved') if thing['path'].count('/') == 1]
        if not rooms:
            yield f'{location} has no rooms'
        for room in rooms:
            for place in 0, 0.5, 1:
                stats = ask(f'room {room} {place}', 'settle', 'step 40', 'stats')
                view = f'{location}, {room} at {place}'
                if stats['draw_calls'] > MOST_CALLS:
                    yield f'{view}: {stats["draw_calls"]} draw calls'
                if stats['drawn_screens'] > MOST_SCREENS:
                    yield f'{view}: {stats["drawn_screens"]:.1f} screens of pixels'
                if is_drawn_for_nothing():
                    yield f'{view}: is drawn again and again though nothing changes'
        game.quit()


if __name__ == '__main__':
    with ThreadPoolExecutor(4) as pool:
        found = pool.map(lambda location: list(faults(sys.argv[1], location)), sys.argv[2:] or LOCATIONS)
        sys.exit('\n'.join(sum(found, [])) or None)
