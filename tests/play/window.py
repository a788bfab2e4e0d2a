#!/usr/bin/env python3
"""Plays in a real window, on a display that nobody sees: window.py GAME [--times 40] [--seed 1]

F11 goes on and off, and the border is dragged in between: first as a person plays, by mouse from the film into a room, then on
every page, in flight and while a finger carries a doll. The game lives through it, and nobody is lost. Nor does F11 show
the last picture in the wrong place, and each size shows all of it."""
import argparse
import ctypes
import os
import random
import struct
import subprocess
import sys
import tempfile
import time
import zlib

from panels import WAYS, add_child, open_panels
from run import Failed, Game

WIDTH, HEIGHT = 1280, 800
F11 = 0xffc8


class Display:
    """One of its own, with a keyboard and a mouse that this script moves."""

    def __init__(self, chance):
        self.chance = chance
        self.folder = tempfile.TemporaryDirectory(prefix='display-')
        self.server = subprocess.Popen(['Xvfb', '-displayfd', '1', '-screen', '0', f'{WIDTH}x{HEIGHT}x24', '-fbdir', self.folder.name],
                                       stdout=subprocess.PIPE, stderr=subprocess.DEVNULL)
        self.name = ':' + self.server.stdout.readline().decode().strip()
        self.x, self.test = ctypes.CDLL('libX11.so.6'), ctypes.CDLL('libXtst.so.6')
        self.x.XOpenDisplay.restype = ctypes.c_void_p
        self.x.XDefaultRootWindow.restype = ctypes.c_ulong
        self.connection = ctypes.c_void_p(self.x.XOpenDisplay(self.name.encode()))

    def send(self, kind, *values):
        getattr(self.test, f'XTestFake{kind}Event')(self.connection, *values, 0)
        self.x.XFlush(self.connection)

    def press(self, symbol, seconds=0):
        code = self.x.XKeysymToKeycode(self.connection, ctypes.c_ulong(symbol))
        self.send('Key', code, 1)
        time.sleep(seconds)
        self.send('Key', code, 0)

    def point(self, x, y):
        self.send('Motion', -1, int(x * WIDTH), int(y * HEIGHT))

    def pixels(self):
        """What somebody in front of it sees, four bytes each."""
        with open(os.path.join(self.folder.name, 'Xvfb_screen0'), 'rb') as screen:
            return screen.read()[-4 * WIDTH * HEIGHT:]

    def picture(self, width, height):
        """Of the upper left corner, as a PNG."""
        screen, rows = self.pixels(), []
        for y in range(height):
            row = screen[4 * WIDTH * y:4 * (WIDTH * y + width)]
            rows.append(b'\0' + bytes(part for pixel in zip(row[2::4], row[1::4], row[::4]) for part in pixel))
        chunk = lambda kind, data: struct.pack('>I', len(data)) + kind + data + struct.pack('>I', zlib.crc32(kind + data))
        return (b'\x89PNG\r\n\x1a\n' + chunk(b'IHDR', struct.pack('>2I5B', width, height, 8, 2, 0, 0, 0)) +
                chunk(b'IDAT', zlib.compress(b''.join(rows), 1)) + chunk(b'IEND', b''))

    def resize(self, width, height, *corner):
        """The window that lies on top; with a corner, also puts it there."""
        root, parent, windows, count = ctypes.c_ulong(), ctypes.c_ulong(), ctypes.POINTER(ctypes.c_ulong)(), ctypes.c_uint()
        self.x.XQueryTree(self.connection, ctypes.c_ulong(self.x.XDefaultRootWindow(self.connection)),
                          *map(ctypes.byref, (root, parent, windows, count)))
        if count.value:
            change = self.x.XMoveResizeWindow if corner else self.x.XResizeWindow
            change(self.connection, ctypes.c_ulong(windows[count.value - 1]), *corner, width, height)
            self.x.XFlush(self.connection)

    def change(self):
        if self.chance.random() < 0.5:
            self.resize(self.chance.randint(300, WIDTH), self.chance.randint(200, HEIGHT))
            time.sleep(self.chance.uniform(0, 0.02))
        self.press(F11)


def by_mouse(program, root, display, times):
    with open(os.path.join(root, 'log.txt'), 'w+') as log:
        game = subprocess.Popen([program, '--root', root], stdout=log, stderr=log, env=os.environ | {'SDL_AUDIODRIVER': 'dummy'})
        try:
            late = time.monotonic() + 60       # a busy machine takes a while to open the window
            while not any(display.pixels()) and time.monotonic() < late:
                time.sleep(0.1)
            time.sleep(2)                      # the film runs
            for number in range(times):
                if number == times // 3:
                    display.point(0.5, 0.65)  # the green button; then the mouse carries whatever it finds
                if number >= times // 3:
                    display.send('Button', 1, int(number % 2 == 0))
                    display.point(display.chance.uniform(0.2, 0.8), display.chance.uniform(0.3, 0.8))
                display.change()
                time.sleep(display.chance.uniform(0.02, 0.6))
                if game.poll() is not None:
                    log.seek(0)
                    raise Failed(''.join(log.readlines()[-6:]) + f'the game ended at the {number + 1}. F11')
            game.terminate()
            if game.wait(300) != 0:
                raise Failed(f'the game ended with {game.returncode}')
        finally:
            game.kill()
            game.wait()


def on_every_page(program, root, display, times):
    game = Game(program, root, ['--skip-splash', '--watch'])

    def change(where):
        try:
            for _ in range(times):
                display.change()
                game.do('shape', 'step 1', 'shape', 'step 1')
        except Failed as failure:
            raise Failed(f'{where}: {failure}')

    try:
        game.do('settle', 'step 160')
        add_child(game)
        for room, *way in WAYS:
            open_panels(game, room, way)
            change(' / '.join(panel for panel, _ in way))
            game.do(*['back', 'step 60'] * len(way))
        # The day's gift is collected, which would come by itself two minutes later and lie over the room.
        game.do('room Kitchen 0.5', 'step 30', 'call DailyReward/Panel DayRewardPanel BeginDailyGift', 'step 260', 'tap Panel/Collect', 'step 120')
        game.do('room Living 0.5', 'step 30', 'take Sam')
        change('carrying Sam')
        held = [thing['path'].split('/')[-1] for thing in game.do('held')]
        game.do('touch 0 up world %s 3' % game.do('room')['camera'][0], 'step 120')
        if held != ['Sam'] or not game.do('get Sam')['screen']:
            raise Failed(f'a finger that carried Sam has {held}')
        game.do('room GPS 1', 'step 500', 'tap Body/TakeOff', 'step 200')
        change('the climb')
        game.do('step 600')
        change('the map')
        game.do('tap World/Castle', 'step 60')
        change('the flight')
        game.do('step 300', 'settle', 'step 10')
        if game.do('scene')['scene'] != '1_Castle':
            raise Failed('the balloon does not arrive')
        game.do('scene 3_Wizard', 'settle', 'room MinigameRoom', 'step 60')
        change('the dragon')
        game.quit()
    finally:
        game.process.kill()
        game.process.wait()


def unseen(program, root, display, times):
    """A game without a display ends at once, so that another one can have its folder."""
    nowhere = {name: value for name, value in os.environ.items() if name != 'SDL_VIDEODRIVER'} | {'DISPLAY': ':nowhere', 'WAYLAND_DISPLAY': ''}
    ended = subprocess.run([program, '--root', root], env=nowhere, capture_output=True, text=True, timeout=60)
    if ended.returncode != 1 or 'There is no display' not in ended.stderr:
        raise Failed(f'without a display the game ends with {ended.returncode}: {ended.stderr[-300:]}')


def through_black(program, root, display, times):
    game = Game(program, root, ['--skip-splash', '--watch'])
    try:
        game.do('settle', 'step 10', 'room Kitchen 0.5', 'step 120')
        before = display.pixels()
        display.press(F11)
        late = time.monotonic() + 10           # a busy machine takes a while to tell the game
        while any(display.pixels()):
            if time.monotonic() > late:
                raise Failed('F11 leaves the old picture in the window')
            game.do('shape')
        game.do('step 2')
        after = display.pixels()
        different = sum(before[place] != after[place] for place in range(0, len(before), 4 * 97))
        # Nobody on this display gives the window another size, so that it looks as before. Through EGL a game can't know that.
        if different * 4 * 97 > 0.05 * len(before) and 'SDL_VIDEO_X11_FORCE_EGL' not in os.environ:
            raise Failed('the picture is shifted after F11')
        game.quit()
    finally:
        game.process.kill()
        game.process.wait()


def in_each_size(program, root, display, times):
    """The window shows the whole picture at once. On the title the next ones bring only what moves there."""
    game = Game(program, root, ['--skip-splash', '--watch'])
    seen = os.path.join(root, 'seen.png')
    try:
        game.do('settle', 'step 10', 'room MainMenu', 'step 160')
        for size in ((1000, 500), (700, 500), (1200, 700)):
            display.resize(*size, 0, 0)
            for _ in range(10):                # which don't hear of it yet
                game.do('step 1')
                middle = display.pixels()[4 * WIDTH * 250:][:4 * 700]
                if middle.count(bytes(8)) > 50:
                    raise Failed(f'on its way to {size} the window is black')
            late = time.monotonic() + 10       # a busy machine takes a while to tell the game, and to show its picture
            while True:
                with open(seen, 'wb') as out:
                    out.write(display.picture(*size))
                answer = game.ask(f'compare {seen}')
                if answer['ok']:
                    break
                if time.monotonic() > late:
                    raise Failed(f'a window of {size} shows something else than the game: {answer["error"]}')
                if 'another size' in answer['error']:
                    game.do('shape', 'step 1')
        game.quit()
    finally:
        game.process.kill()
        game.process.wait()


def by_keys(program, root, display, times):
    """A grown-up types the year of birth. A child who leans on a key types one digit."""
    game = Game(program, root, ['--skip-splash', '--watch'])
    try:
        game.do('settle', 'step 200', 'tap GrownUpsButton', 'step 30', 'tap PolicyButton', 'step 20', 'tap PrivacyButton', 'step 30')
        for wanted in ('1___', '19__', '198_', '1985') * 2:
            key = wanted.rstrip('_')[-1]
            display.press(ord(key), 1 if key == '9' else 0)
            late = time.monotonic() + 10       # a busy machine takes a while to tell the game
            while True:
                game.do('shape', 'step 1')
                digits = ''.join(game.do(f'get Board/Digit{place}/Face Label text') for place in (1, 2, 3, 4))
                if digits == wanted:
                    break
                if time.monotonic() > late:
                    raise Failed(f'after the key {key} the gate shows {digits}')
            game.do('shape', 'step 20')
        game.do('step 60')
        if game.do('find Gate(Clone)/Board'):
            raise Failed('the year of birth opens no gate')
        game.quit()
    finally:
        game.process.kill()
        game.process.wait()


if __name__ == '__main__':
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument('game', type=os.path.abspath)
    parser.add_argument('--times', type=int, default=40)
    parser.add_argument('--seed', type=int, default=1)
    wanted = parser.parse_args()
    display = Display(random.Random(wanted.seed))
    # Without an address a bus of messages is launched, and a program under the sanitizers may hang in that fork.
    os.environ |= {'DISPLAY': display.name, 'SDL_VIDEODRIVER': 'x11', 'DBUS_SESSION_BUS_ADDRESS': 'disabled:'}
    try:
        for play in (unseen, through_black, in_each_size, by_keys, by_mouse, on_every_page):
            with tempfile.TemporaryDirectory(prefix='window-') as root:
                play(wanted.game, root, display, wanted.times)
    except Failed as failure:
        sys.exit(str(failure))
    finally:
        display.server.terminate()
