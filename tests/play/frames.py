#!/usr/bin/env python3
"""A frame asks for no memory, in any room of a location, while everything rests and while something is dragged:
frames.py GAME SCENE

A hitch on a small phone begins with such a request. Where something new begins, a fish turns or a banner changes, a
frame may have some; so few frames of a room may, and none may because of the finger."""
import math
import sys
import tempfile
from os import path

from run import Failed, Game

FRAMES = 90
SMALL = path.join(path.dirname(path.abspath(__file__)), 'devices/Small.json')


class Play:
    def __init__(self, game):
        self.game = game

    def busy_frames(self, move=lambda i: None):
        """How many of them asked for memory."""
        busy = 0
        for i in range(FRAMES):
            move(i)
            self.game.do('step 1')
            busy += self.game.do('stats')['allocations'] > 0
        return busy

    def drag(self, thing):
        """Twice the same way round; the first time may find new neighbours."""
        x, y = thing['at']
        self.game.do(f'touch 0 down world {x} {y}')
        self.game.do('step 20')

        def move(i):
            turn = 2 * math.pi * i / FRAMES
            self.game.do(f'touch 0 move world {x + math.sin(turn)} {y + 1 - math.cos(turn)}')

        self.busy_frames(move)
        busy = self.busy_frames(move)
        name = thing['path'].split('/')[-1]  # held, it hangs elsewhere
        is_held = any(self.game.ask(f'get {found["path"]} ZDDraggableObject isMoving').get('result') for found in self.game.do(f'find {name}'))
        self.game.do(f'touch 0 up world {x} {y}')
        self.game.do('step 60')
        return busy if is_held else None


def main(game, scene):
    play = Play(game)
    play.game.do('settle')
    play.game.do('set CurrentDay ScriptableIntValue _value 7')  # no daily reward over the room
    rooms = [thing['path'].split('/')[0] for thing in play.game.do('find /Saved') if thing['path'].count('/') == 1]
    dragged = 0
    for room in rooms:
        for line in f'room {room} 0.5', 'settle', 'step 60':
            play.game.do(line)
        resting, dragging = play.busy_frames(), None
        for thing in play.game.do(f'touchables {room}'):
            if thing['carried'] and thing['at'] and dragging is None:
                dragging = play.drag(thing)
        dragged += dragging is not None
        print(f'{scene}/{room}: of {FRAMES} frames {resting} at rest and {dragging} of a drag asked for memory', flush=True)
        if max(resting, dragging or 0) > FRAMES // 3:
            raise Failed(f'{room}: too many')
    if dragged < len(rooms) / 2:
        raise Failed(f'something was dragged in only {dragged} of {len(rooms)} rooms')
    game.quit()


if __name__ == '__main__':
    with tempfile.TemporaryDirectory(prefix='frames-') as root:
        game = Game(sys.argv[1], root, ['--watch', '--skip-splash', '--scene', sys.argv[2], '--device', SMALL])
        try:
            main(game, sys.argv[2])
        except Failed as failure:
            sys.exit(str(failure))
        finally:
            game.process.kill()
