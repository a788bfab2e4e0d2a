"""For stories that a script of plain lines cannot tell, because they count, choose or pull the plug.

A file of stories ends with `tell(one, another)` and is started with: FILE GAME STORY [--pictures FOLDER] [--times N] [--seed N]
"""
import argparse
import json
import os
import sys
import tempfile

from run import Failed, Game

WANTED = argparse.Namespace()  # what the command line says
RUNNING = []


def demand(found, wanted, what):
    if found != wanted:
        raise Failed(f'{what}: {found}, not {wanted}')


class Player(Game):
    """A phone with the given properties. Its screen is small unless somebody wants pictures."""

    def __init__(self, root, *options, before=None, **device):
        self.root, size = root, [1920, 1080] if WANTED.pictures else [480, 270]
        with open(os.path.join(root, 'device.json'), 'w') as file:
            json.dump({'screen': size, 'safeArea': [0, 0, *size], **device}, file)
        super().__init__(WANTED.game, root, ['--device', file.name, *options], before)
        RUNNING.append(self.process)

    def press(self, thing, frames=4, wait=16):
        """A tap by pixels, which needs no room."""
        x, y, width, height = self.do(f'get {thing}')['screen']
        at = f'{x + width / 2} {y + height / 2}'
        self.do(f'touch 0 down {at}', f'step {frames}', f'touch 0 up {at}', f'step {wait}')

    def type_year(self, *years):
        """At the gate for grown-ups. Without a year, what opens it."""
        for year in years or (1980, 1980):
            for digit in str(year):
                self.press(f'Board/Key{digit}', 2, 2)
            self.do('step 60')

    def kill(self):
        self.process.kill()
        self.process.wait()

    def paths(self, name):
        """Of everything with that name."""
        return [thing['path'] for thing in self.do(f'find {name}') if thing['path'].split('/')[-1] == name]

    def said(self, text):
        """How often, since the last time."""
        return sum(text in line['text'] for line in self.do('log'))

    def picture(self, name):
        if WANTED.pictures:
            self.do(f'screenshot {os.path.join(WANTED.pictures, name)}.png')


def tell(*stories):
    """Tells the story that the command line names, in a folder of its own that is gone afterwards."""
    parser = argparse.ArgumentParser(description=sys.modules['__main__'].__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    named = {story.__name__: story for story in stories}
    parser.add_argument('game', type=os.path.abspath)
    parser.add_argument('story', choices=named)
    parser.add_argument('--pictures')
    parser.add_argument('--times', type=int)
    parser.add_argument('--seed', type=int, default=1)
    parser.parse_args(namespace=WANTED)
    with tempfile.TemporaryDirectory(prefix='story-') as folder:
        try:
            named[WANTED.story](folder)
        except Failed as failure:
            sys.exit(f'{WANTED.story}: {failure}')
        finally:
            for process in RUNNING:
                process.kill()
                process.wait()
