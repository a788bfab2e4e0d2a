#!/usr/bin/env python3
"""Two journeys through all rooms of all locations keep to their memory: journey.py GAME SCENE..."""
import sys
import tempfile

from run import Failed, Game

MOST_MB, MOST_MORE_MB = 450, 20


def travel(game, scenes):
    """The memory at the end."""
    most = 0
    for scene in scenes:
        game.do(f'scene {scene}', 'settle')
        rooms = [thing['path'].split('/')[0] for thing in game.do('find /Saved') if thing['path'].count('/') == 1]
        if not rooms:
            raise Failed(f'{scene} has no rooms')
        for room in rooms:
            most = max(most, game.do(f'room {room} 0.5', 'step 3', 'settle', 'step 1', 'memory')['resident_mb'])
        game.do('pause', 'resume', 'settle')           # saves, so that the next journey loads
        print(f'{scene}: {len(rooms)} rooms, {game.do("memory")}, at most {most:.0f}', flush=True)
    return game.do('memory')['resident_mb']


def main(game, scenes):
    first = travel(game, scenes)
    second = travel(game, scenes)
    if first > MOST_MB:
        raise Failed(f'{first:.0f} MB after all rooms, {MOST_MB} are promised')
    if second - first > MOST_MORE_MB:
        raise Failed(f'the second journey costs {second - first:.0f} MB more, {MOST_MORE_MB} are promised')
    game.quit()


if __name__ == '__main__':
    with tempfile.TemporaryDirectory(prefix='journey-') as root:
        game = Game(sys.argv[1], root, ['--watch', '--skip-splash'])
        try:
            main(game, sys.argv[2:])
        except Failed as failure:
            sys.exit(str(failure))
        finally:
            game.process.kill()
