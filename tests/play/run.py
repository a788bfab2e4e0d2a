#!/usr/bin/env python3
"""Plays a script: run.py GAME SCRIPT

Each line goes to the driver. Other lines are the runner's own:
  # options: --scene X       first line: how the game is started
  tap THING                  what a finger does; THING is the end of a path, or X Y in the world
  carry THING to THING       takes it there and lets go, at rest
  take THING                 the same in parts, for what needs time on the way: finger down,
  bring THING                on to there,
  release                    and up
  expect PATH OP VALUE       about the last answer; OP is == != < > <= >= ~ has or lacks, VALUE is JSON
  expect PATH says TEXT      the text occurs somewhere in that part, as in one line of the log; `omits`: nowhere
  expect error TEXT          the last command was refused with a text that contains TEXT
  repeat N ... done          the lines between, N times
  restart [OPTIONS]          quits, and starts again on the same files
  kill                       the same, but the game gets no chance to write anything
A refusal that nobody expects ends the script.
"""
import itertools
import json
import math
import operator
import os
import shlex
import subprocess
import sys
import tempfile

OPERATORS = {'==': operator.eq, '!=': operator.ne, '<': operator.lt, '>': operator.gt, '<=': operator.le, '>=': operator.ge,
             'says': lambda value, text: text in json.dumps(value, ensure_ascii=False),
             'omits': lambda value, text: text not in json.dumps(value, ensure_ascii=False)}

BARE_LEG = 'LegCast Cannot work without Shoes'     # said of each cast that a baby gets, and nothing is wrong with it


class Failed(Exception):
    pass


class Game:
    def __init__(self, program, root, options, before=None):
        self.log = open(os.path.join(root, 'log.txt'), 'a+')
        environment = dict(os.environ, SDL_AUDIODRIVER='dummy', LANGUAGE='en')
        self.process = subprocess.Popen([program, '--drive', '--root', root, *options], env=environment, text=True,
                                        stdin=subprocess.PIPE, stdout=subprocess.PIPE, stderr=self.log, preexec_fn=before)

    def ask(self, line):
        try:
            print(line, file=self.process.stdin, flush=True)
            return json.loads(self.process.stdout.readline())
        except (BrokenPipeError, json.JSONDecodeError):
            raise Failed(f'the game ended with code {self.process.wait()}')

    def place(self, thing):
        """Where a finger touches it: the middle of what is seen of it."""
        if len(thing.split()) == 2 and not thing.startswith('"'):  # a name may hold a space
            return [float(number) for number in thing.split()]
        answer = self.ask(f'get {thing}')
        box = answer['ok'] and answer['result']['screen']
        if not box:
            raise Failed(answer.get('error', f'{thing} is not to be seen'))
        room = self.ask('room')['result']
        view = room['screen']
        share = [(box[i] + box[i + 2] / 2 - view[i]) / view[i + 2] for i in (0, 1)]
        return [room['camera'][i] + (share[i] - 0.5) * room['size'][i] for i in (0, 1)]

    def finger(self, line):
        """The driver's lines for a tap or a carry."""
        word, _, rest = line.partition(' ')
        if word == 'tap':
            x, y = self.place(rest)
            return [f'touch 0 down world {x} {y}', 'step 6', 'touch 0 up', 'step 1']
        if word == 'take':
            self.at = self.place(rest)
            x, y = self.at                         # only a finger that moves lifts it
            return [f'touch 0 down world {x} {y}', 'step 1', f'touch 0 move world {x} {y + 0.5}', 'step 1', f'touch 0 move world {x} {y}', 'step 18']
        if word == 'bring':
            start, self.at = self.at, self.place(rest)
            steps = int(math.dist(start, self.at) / 0.5) + 1
            way = [[a + (b - a) * i / steps for a, b in zip(start, self.at)] for i in range(1, steps + 1)]
            return [*(line for x, y in way for line in (f'touch 0 move world {x} {y}', 'step 1')), 'step 10']
        if word == 'release':
            return ['touch 0 up world %s %s' % tuple(self.at), 'step 1']
        thing, place = (part.strip() for part in rest.split(' to '))
        down = self.finger(f'take {thing}')[0]
        return [down, 'step 18', *self.finger(f'bring {place}'), self.finger('release')[0], 'step 120']

    def do(self, *lines):
        """The last answer. Ends with the first refusal; `ask` tells of it instead."""
        for line in lines:
            for step in self.finger(line) if line.split()[0] in ('tap', 'carry', 'take', 'bring', 'release') else [line]:
                answer = self.ask(step)
                if not answer['ok']:
                    raise Failed(f'{step}: {answer["error"]}')
        return answer['result']

    def quit(self):
        if self.process.poll() is None:
            self.ask('quit')
        if self.process.wait():
            raise Failed(f'the game ended with code {self.process.returncode}')


def part(value, path):
    if path.startswith('*.'):  # that part of every entry
        return [part(each, path[2:]) for each in value]
    for name in path.split('.') if path != '.' else []:
        try:
            value = value[int(name)] if isinstance(value, list) else value[name]
        except (KeyError, IndexError, ValueError, TypeError):
            raise Failed(f'there is no {path} in {json.dumps(value)}')
    return value


def is_near(value, wanted):
    if isinstance(wanted, list):
        return isinstance(value, list) and len(value) == len(wanted) and all(map(is_near, value, wanted))
    return isinstance(value, (int, float)) and abs(value - wanted) <= 0.05


def check(answer, expectation):
    path, *rest = expectation.split(None, 2)
    if path == 'error':
        text = expectation[len('error'):].strip()
        if answer['ok'] or text not in answer['error']:
            raise Failed(f'expected a refusal with "{text}", got {json.dumps(answer)}')
        return
    if not answer['ok']:
        raise Failed(answer['error'])
    sign, wanted = rest[0], json.loads(rest[1])
    value = part(answer['result'], path)
    try:
        holds = (wanted in value) == (sign == 'has') if sign in ('has', 'lacks') else is_near(value, wanted) if sign == '~' else OPERATORS[sign](value, wanted)
    except TypeError:
        holds = False
    if not holds:
        raise Failed(f'{path} is {json.dumps(value)}')


def unrolled(lines):
    """The lines with their numbers, and what is to be repeated that often."""
    numbered = enumerate(map(str.strip, lines), 1)
    for number, line in numbered:
        if line.startswith('repeat '):
            yield from int(line.split()[1]) * list(itertools.takewhile(lambda each: each[1] != 'done', numbered))
        else:
            yield number, line


def play(program, lines, root):
    first = lines[0].strip() if lines else ''
    options = shlex.split(first[len('# options:'):]) if first.startswith('# options:') else []
    game = Game(program, root, options)
    answer = {'ok': True, 'result': None}
    refused = None                             # the line of a refusal that the next line may expect
    try:
        for number, line in unrolled(lines):
            if not line or line.startswith('#'):
                continue
            word, _, rest = line.partition(' ')
            if refused and not line.startswith('expect error'):
                number, line = refused
                raise Failed(answer['error'])
            refused = None
            if word == 'expect':
                check(answer, rest.strip())
            elif word == 'kill':
                game.process.kill()
                game.process.wait()
                game = Game(program, root, options)
            elif word == 'restart':
                game.quit()
                game = Game(program, root, shlex.split(rest) or options)
            else:
                for line in game.finger(line) if word in ('tap', 'carry', 'take', 'bring', 'release') else [line]:
                    answer = game.ask(line)
                    if not answer['ok']:
                        refused = number, line
                        break
        if refused:
            number, line = refused
            raise Failed(answer['error'])
        game.quit()
    except Failed as failure:
        game.process.kill()
        game.log.seek(0)
        print(''.join(game.log.readlines()[-30:]), end='')
        print(f'line {number}: {line}\n    {failure}')
        return 1
    return 0


if __name__ == '__main__':
    with open(sys.argv[2]) as script, tempfile.TemporaryDirectory(prefix='play-') as folder:
        sys.exit(play(os.path.abspath(sys.argv[1]), script.readlines(), folder))
