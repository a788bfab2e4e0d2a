#!/usr/bin/env python3
"""What lies over the rooms: panels.py GAME STORY

  back    the back key closes every panel, and moves nothing behind it
  full    the note about a full device covers no button of a tablet, and is not repeated after a pause
  shelf   the open shelf leaves its room free of buttons, and its dolls too; each comes back to its place
  notch   what leads out of a room keeps clear of a notch
"""
from screens import buttons, overlap
from story import Player, demand, tell

ON_SHELF = 4  # dolls that every screen shows side by side, each two units wide
IN_ROOMS = ['TitleButton', 'DollsButton', 'GiftButton', 'HeartCounter']


def start(root, **device):
    player = Player(root, '--skip-splash', **device)
    player.do('settle', 'step 160', 'room Kitchen 0.5', 'step 30')
    return player


def back(root):
    child = start(root, date='2030-05-01 12:00')

    def closes(panel, is_open):
        demand(is_open(), True, f'{panel} is open')
        child.do('back', 'step 60')
        demand((is_open(), child.do('room')['room']), (False, 'Kitchen'), f'{panel}, after the back key')

    popups = [thing['path'] for thing in child.do('find Popups/') if child.ask(f'get {thing["path"]} UIPopup')['ok']]
    demand(len(popups) >= 2, True, f'popups: {popups}')
    for popup in popups:
        way = [outer for outer in popups if popup.startswith(outer + '/')] + [popup]  # a page may lie over another
        for panel in way:
            child.do(f'call {panel} UIPopup Show', 'step 20')
        for panel in reversed(way):
            closes(panel, lambda: child.do(f'get {panel}')['active'])
    child.do('tap GiftButton', 'step 90')
    closes('GiftScreen', lambda: child.paths('GiftBubble(Clone)') != [])

    # The daily reward waits for two minutes. Closed, it asks again in the next room, and gives its gift then.
    def is_asking():
        return child.do('call DailyReward/Panel DayRewardPanel IsVisible')
    for way in ('back', 'tap DailyReward/Panel/Close'):
        child.do('call DailyReward/Panel DayRewardPanel BeginDailyGift', 'step 260')
        if way == 'back':
            closes('DailyReward', is_asking)
        else:
            child.do(way, 'step 20')
            demand(is_asking(), False, 'after its cross')
    child.do('call DailyReward/Panel DayRewardPanel BeginDailyGift', 'step 260', 'tap Panel/Collect', 'step 120')
    demand((child.do('room')['room'], is_asking()), ('Attic', False), 'the gift')
    demand(child.do('problems'), [], 'problems')
    child.quit()


def full(root):
    parent = start(root, freeMB=50, screen=[1024, 768], safeArea=[0, 0, 1024, 768])
    note = parent.do('get FreeSpaceWarning')
    demand(note['active'], True, 'the note')
    for button in IN_ROOMS:
        demand(overlap(note['screen'], parent.do(f'get {button}')['screen']), False, f'the note covers {button}')
    parent.do('tap FreeSpaceWarning/Close', 'pause', 'resume', 'step 60')
    demand(parent.do('get FreeSpaceWarning')['active'], False, 'the note after a pause')
    parent.quit()


def shelf(root):
    for name, size in (('phone', [960, 540]), ('tablet', [1024, 768]), ('unfolded', [1080, 1040])):
        child = start(root, screen=size, safeArea=[0, 0, *size])
        places = [child.do(f'get {button}')['screen'] for button in IN_ROOMS]
        child.do('tap DollsButton', 'step 90')
        for group in ('Men', 'Women'):
            child.do(f'tap Groups/{group}', 'step 90')
            shown = [(path, box) for path, box in buttons(child) if not path.split('/')[-1].startswith('Arrow')]
            demand(len(shown), 9, f'{name}, the buttons of the shelf')
            demand([path for path, box in shown if box[1] + box[3] > size[1] / 2 + 4 and box[1] < size[1]], [], f'{name}, in the room')
            unit = size[1] / 10
            row = [size[0] / 2 - ON_SHELF * unit, size[1] / 8, 2 * ON_SHELF * unit, size[1]]
            demand([path for path, box in shown if overlap(box, row)], [], f'{name}, over the dolls')
        child.picture(f'shelf-{name}')
        child.do('tap DollsButton', 'step 90')
        demand(child.do('get Shelf BottomMenu isVisible'), False, f'{name}, the shelf after its button')
        demand([child.do(f'get {button}')['screen'] for button in IN_ROOMS], places, f'{name}, with the shelf closed')
        child.quit()


def notch(root):
    child = start(root, screen=[1600, 720], safeArea=[88, 0, 1424, 720])
    for scene, room, end, sign in (('Home', 'GPS', 0, 'GardenSign'), ('Home', 'Garden', 1, 'StreetSign'),
                                   ('3_Wizard', 'MinigameRoom', 1, 'Exit/Picture')):
        child.do(f'scene {scene}', 'settle', 'step 10', f'room {room} {end}', 'step 10')
        x, _, width, _ = child.do(f'get {sign}')['screen']
        demand((x >= 87, x + width <= 1513), (True, True), f'{sign} at {x}, {width} wide')
    child.quit()


if __name__ == '__main__':
    tell(back, full, shelf, notch)
