#!/usr/bin/env python3
"""The parental gate and the hub app in the shipped game: hub.py GAME STORY [--pictures FOLDER]

  gate      the ways to a store, and what the gate lets through
  board     a gate of three answers in its place
  reset     the reset button on the grown-ups' page
  service   a hub that is there, goes and comes back
  trouble   a hub that refuses or dies
"""
import os
import re
import sys

sys.path.insert(0, os.path.dirname(os.path.dirname(os.path.abspath(__file__))))
from story import Player, demand, tell

HUB, GUEST = 'com.example.game', 'com.example.guest'


class Phone(Player):
    def __init__(self, root, *options, boots=False, **device):
        super().__init__(root, *options, *([] if boots else ['--skip-splash']), **device)
        if not boots:
            self.do('settle', 'step 160')

    def shown(self):
        popups = 'Offline', 'Unavailable', 'NoSpace', 'GetHub', 'HubAsleep'
        return [name for name in popups if self.do(f'get HubPopups/{name}')['active']] + ['Gate'] * bool(self.do('find Gate(Clone)/Veil'))

    def answer(self, rightly):
        first, second = map(int, re.fullmatch(r'(\d)\+(\d) = \?', self.do('get StoreGate/Sum Label text')).groups())
        keys = {int(self.do(f'get Answer{n}/Digit Label text')): f'StoreGate/Answer{n}' for n in (1, 2, 3)}
        demand((len(keys), first + second in keys), (3, True), 'three different answers, the sum among them')
        self.press(next(key for number, key in keys.items() if (number == first + second) == rightly))

    def boot(self):
        while self.do('scene')['scene'] != 'Home':
            self.do('step 30')
        self.do('settle', 'step 160')

    def come_back(self, *meanwhile):
        self.do('pause', *meanwhile, 'resume', 'step 5', 'settle', 'step 10')

    def toast(self):
        """Where it lies: it tells whose saves were loaded."""
        return round(self.do('get Toast1')['position'][0])

    def move_toast(self):
        first = self.toast()
        self.do('room Kitchen 0', 'step 5')
        self.do(*self.finger('carry Toast1 to 150 0.8'))
        demand(self.toast() != first, True, 'the toast has moved')
        return self.toast()

    def end(self):
        demand(self.do('problems'), [], 'problems')
        self.quit()


OPENED = 'Opened the store page'


def gate(root):
    phone = Phone(root)
    phone.press('MainMenu/Fixed/Sibling')
    phone.picture('gate')
    phone.type_year(2020)
    demand((phone.shown(), phone.said(OPENED)), (['Gate'], 0), 'after a wrong year')
    phone.do('step 180')
    phone.type_year()
    demand((phone.shown(), phone.said(OPENED)), ([], 1), 'after a right one')

    for close in lambda: phone.press('Board/Close', wait=60), lambda: phone.do('back', 'step 2'), phone.come_back:
        phone.press('MainMenu/Fixed/Sibling')
        demand(phone.shown(), ['Gate'], 'asked again')
        close()
        demand((phone.shown(), phone.said(OPENED)), ([], 0), 'closed without an answer')

    phone.do('set Device Device network "none"')
    phone.press('MainMenu/Fixed/Sibling')
    phone.picture('offline')
    demand(phone.shown(), ['Offline'], 'without a network')
    phone.press('Offline/Ok')
    demand(phone.shown(), [], 'after its button')

    phone.do(f'set Device Device app "{GUEST}"')
    phone.press('MainMenu/Fixed/Sibling')
    phone.picture('download')
    phone.press('GetHub/Ok', wait=1)
    phone.press('GetHub/Ok', wait=30)
    demand((phone.shown(), phone.said('Download Button Pressed')), (['GetHub', 'Gate'], 1), 'two quick taps, without the hub')
    phone.type_year()
    demand((phone.shown(), phone.said(f'{OPENED} of {HUB}')), (['GetHub'], 1), "the hub's page")
    phone.do('back', 'step 2')
    demand(phone.shown(), [], 'after the back key')
    phone.end()


def board(root):
    phone = Phone(root, '--stage', 'gates')
    asks = lambda: phone.do('get StoreGate')['active']
    phone.press('MainMenu/Fixed/Sibling')
    for _ in range(8):
        phone.answer(False)
    demand((asks(), phone.said(OPENED), bool(phone.do('get TryAgain')['screen'])), (True, 0, True), 'after wrong answers')
    phone.answer(True)
    demand((asks(), phone.said(OPENED)), (False, 1), 'after the right answer')
    for close in lambda: phone.press('StoreGate/Cancel'), lambda: phone.do('back', 'step 2'), phone.come_back:
        phone.press('MainMenu/Fixed/Sibling')
        demand(asks(), True, 'asked again')
        close()
        demand((asks(), phone.said(OPENED)), (False, 0), 'closed without an answer')
    phone.end()


def reset(root):
    phone = Phone(root)
    first = phone.toast()
    phone.move_toast()
    phone.come_back()
    phone.do('room MainMenu', 'step 160')
    phone.press('GrownUpsButton')
    phone.picture('page')
    phone.press('ResetButton', frames=60, wait=90)
    demand(phone.shown(), [], 'after a short press')
    phone.press('ResetButton', frames=130, wait=60)
    phone.picture('year')
    for year in '0000', '2222', '1980', '1980':  # after two mistakes, the right one twice
        demand((phone.toast() != first, phone.shown()), (True, ['Gate']), f'no reset before {year}')
        phone.type_year(year)
        phone.do('step 350')
    phone.do('settle', 'step 10')
    demand((phone.toast(), phone.do('find Gate(Clone)')), (first, []), 'after the reset')
    phone.end()


def service(root):
    phone = Phone(root, boots=True, app=GUEST, packages=[HUB], hub={'folder': 'Hub'})
    phone.boot()
    first, moved = phone.toast(), phone.move_toast()
    phone.come_back()
    demand(os.listdir(os.path.join(root, 'shared')), ['Hub'], 'where the saves are')
    phone.come_back('set Device Device packages []')
    demand(phone.toast(), first, 'with the hub uninstalled')
    phone.come_back(f'set Device Device packages ["{HUB}"]')
    demand(phone.toast(), moved, 'with the hub back')
    phone.end()


def trouble(root):
    device = dict(boots=True, app=GUEST, packages=[HUB])
    phone = Phone(root, hub={'folder': 'Hub', 'behaviour': 'refuses'}, **device)
    phone.do('step 200')
    phone.picture('battery')
    demand(phone.shown(), ['HubAsleep'], 'a hub that refuses')
    phone.press('HubAsleep/Ok')
    phone.boot()
    demand(phone.shown(), [], 'after its button')
    moved = phone.move_toast()
    phone.do('pause')
    phone.end()

    phone = Phone(root, hub={'folder': 'Hub', 'behaviour': 'dies'}, **device)
    phone.boot()
    demand(phone.toast(), moved, "the game's own saves, after a death during the boot")
    phone.come_back('set Device Device hub {"folder": "Hub", "behaviour": "dies"}')
    demand(phone.toast() != moved, True, "the hub's saves")
    phone.do('step 120', 'settle', 'step 10')
    demand((phone.toast(), phone.said('intrerrupted')), (moved, 1), "the game's own saves, after a death during play")
    phone.end()


if __name__ == '__main__':
    tell(gate, board, reset, service, trouble)
