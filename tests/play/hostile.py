"""A web server on loopback that means no good, and a look at what that costs the game."""
import functools
import itertools
import pathlib
import socket
import struct
import threading
import time
import zlib


def endless(text):
    return itertools.repeat((text, 0))


HEAD = b'HTTP/1.1 200 OK\r\n'


@functools.cache
def large_picture(side):
    """In a small file."""
    part = lambda name, body: struct.pack('>I', len(body)) + name + body + struct.pack('>I', zlib.crc32(name + body))
    rows = zlib.compress((b'\0' + b'\xff\x80\x40\xff' * side) * side)
    return b'\x89PNG\r\n\x1a\n' + part(b'IHDR', struct.pack('>IIBBBBB', side, side, 8, 6, 0, 0, 0)) + part(b'IDAT', rows) + part(b'IEND', b'')


# What it answers to whatever it is asked: the pieces, each with the seconds before the next.
KINDS = {
    'silent': lambda path: [(b'', 1000)],
    'dripping': lambda path: itertools.chain([(HEAD + b'\r\n', 0)], itertools.repeat((b' ', 0.4))),
    'endless': lambda path: itertools.chain([(HEAD + b'\r\n', 0)], endless(b' ' * 65536)),
    'endless header': lambda path: itertools.chain([(HEAD, 0)], endless(b'X-Y: %s\r\n' % (b'z' * 8000))),
    'too long': lambda path: [(HEAD + b'Content-Length: 4000000000\r\n\r\n{}', 1000)],
    'too short': lambda path: [(HEAD + b'Content-Length: 5\r\n\r\n{"Slots": [], "FileInfos": []}', 0)],
    'redirects': lambda path: [(b'HTTP/1.1 307 Again\r\nContent-Length: 0\r\nLocation: %s\r\n\r\n' % path, 0)],
}


class Hostile:
    """Treats each path as `kind_of` says, with one of the `KINDS` or pieces of its own, and passes what has no kind on to an
    honest server's port."""

    def __init__(self, kind_of, honest=None):
        self.kind_of, self.honest, self.asked = kind_of, honest, []
        self.ends = time.monotonic() + 300
        self.listening = socket.create_server(('127.0.0.1', 0))
        self.listening.settimeout(1)
        self.server_port = self.listening.getsockname()[1]
        self.address = f'http://127.0.0.1:{self.server_port}'
        threading.Thread(target=self.listen, daemon=True).start()

    def listen(self):
        while time.monotonic() < self.ends:
            try:
                caller, _ = self.listening.accept()
            except TimeoutError:
                continue
            threading.Thread(target=self.serve, args=(caller,), daemon=True).start()

    def serve(self, caller):
        with caller:
            try:
                caller.settimeout(60)
                request = caller.recv(65536)
                path = request.split(b' ')[1]
                self.asked.append(path.decode())
                kind = self.kind_of(path.decode())
                for piece, pause in KINDS.get(kind, kind)(path) if kind else self.ask_honest(request):
                    caller.sendall(piece)
                    if pause and self.wait(caller, pause):
                        return
                    if time.monotonic() > self.ends:
                        return
            except (OSError, IndexError):
                pass  # the game hung up, which is all that one can do

    def wait(self, caller, seconds):
        """True when the game has hung up."""
        caller.settimeout(max(0.01, min(seconds, self.ends - time.monotonic())))
        try:
            return not caller.recv(65536)
        except TimeoutError:
            return False
        finally:
            caller.settimeout(60)

    def ask_honest(self, request):
        with socket.create_connection(('127.0.0.1', self.honest)) as server:
            server.sendall(request.replace(b'HTTP/1.1', b'HTTP/1.0', 1))
            while piece := server.recv(65536):
                yield piece, 0


class Strain:
    """Steps a game frame by frame, counts those that computed for more than 100 ms, and keeps the most memory.

    What a thread computed does not change with how busy the machine is. A few such frames build the scene.
    """

    def __init__(self, player):
        self.player, self.frames, self.slow, self.megabytes = player, 0, 0, 0
        self.clock = pathlib.Path(f'/proc/{player.process.pid}/task/{player.process.pid}/schedstat')

    def computed(self):
        return int(self.clock.read_text().split()[0]) / 1e6

    def step(self, frames=1):
        for _ in range(frames):
            before = self.computed()
            self.player.do('step 1')
            self.slow += self.computed() - before > 100
            self.frames += 1
        self.megabytes = max(self.megabytes, self.player.do('memory')['resident_mb'])

    def until(self, holds, limit=1500):
        """The frames that it took, or the limit."""
        start = self.frames
        while self.frames < start + limit and not holds():
            self.step(5)
        return self.frames - start
