#!/usr/bin/env python3
"""Two journeys through all rooms of all locations keep to their memory: journey.py GAME SCENE..."""
import sys
import tempfile

from run import Failed, Game

MOST_MB, MOST_MORE_MB = 450, 20


def travel(game, scenes):
    """The memory at the end."""
    def ask(line):
        answer = game.ask(line)
        if not answer['ok']:
            raise Failed(f'{line}: {answer["error"]}')
        return answer.get('result')

    most = 0
    for scene in scenes:
        ask(f'scene {scene}')
        ask('settle')
        rooms = [thing['path'].split('/')[0] for thing in ask('find /Saved') if thing['path'].count('/') == 1]
        for room in rooms:
            for line in f'room {room} 0.5', 'step 3', 'settle', 'step 1':
                ask(line)
            most = max(most, ask('memory')['resident_mb'])
        for line in 'pause', 'resume', 'settle':       # saves, so that the next journey loads
            ask(line)
        print(f'{scene}: {len(rooms)} rooms, {ask("memory")}, at most {most:.0f}', flush=True)
    return ask('memory')['resident_mb']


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
