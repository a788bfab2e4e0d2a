#!/usr/bin/env python3
"""What lies over the rooms: panels.py GAME STORY

  back    the back key closes every panel, and moves nothing behind it
  first   nothing flashes up: what fades in is hardly seen in its first frame
  full    the note about a full device covers no button, and comes at each return to the game, but not with each scene
  shelf   the open shelf leaves its room free of buttons, and its dolls too; each comes back to its place
  once    two fingers on the title press one button, and a double tap only what it began on; a page leaves with its room
  notch   what leads out of a room keeps clear of a notch
"""
from screens import buttons, overlap
from story import Player, demand, tell

ON_SHELF = 4  # dolls that every screen shows side by side, each two units wide
SHAPES = {'phone': [960, 540], 'tablet': [1024, 768], 'unfolded': [1080, 1040]}
IN_ROOMS = ['TitleButton', 'DollsButton', 'GiftButton', 'HeartCounter']

SLOTS, GROWN_UPS = ('SlotScreen(Clone)/List', 'tap SlotButton'), ('GrownUpsPage', 'tap GrownUpsButton')
DELETE, ALL_GAMES = ('DeleteQuestion', 'tap Card2/Delete'), ('PromotionScreen(Clone)/Board', 'tap TowerTop(Clone)')
PRIVACY, GATE = ('PrivacyPage', 'tap PolicyButton'), 'Gate(Clone)/Board'
# Every panel: the room, and what is opened there one over the other, each by its line.
WAYS = [
    ('MainMenu', SLOTS),
    ('MainMenu', SLOTS, ('ProfileEditor', 'tap NewSlot')),
    ('MainMenu', SLOTS, DELETE),
    ('MainMenu', SLOTS, DELETE, (GATE, 'tap DeleteQuestion/Panel/Yes')),
    ('MainMenu', SLOTS, ('SlotScreen(Clone)/FullDisk', 'call SlotScreen(Clone)/FullDisk UIPopup Show')),
    ('MainMenu', SLOTS, ('RefusedLogin', 'call RefusedLogin UIPopup Show')),
    ('MainMenu', GROWN_UPS),
    ('MainMenu', GROWN_UPS, PRIVACY),
    ('MainMenu', GROWN_UPS, PRIVACY, (GATE, 'tap PrivacyButton')),
    ('MainMenu', GROWN_UPS, (GATE, 'call GrownUpsPage/ResetButton/Gate BehindParentalGate Ask')),
    ('MainMenu', ALL_GAMES),
    ('MainMenu', ALL_GAMES, (GATE, 'tap FeaturedGames(Clone)')),
    ('Kitchen', ('CarouselScreen(Clone)', 'tap CarouselBanner(Clone)/Shown/Slide/Tile')),
    ('Kitchen', ('GiftScreen/Close', 'tap GiftButton')),
    ('Kitchen', ('DailyReward/Panel/Close', 'call DailyReward/Panel DayRewardPanel BeginDailyGift')),
    ('Kitchen', ('FreeSpaceWarning', 'call FreeSpaceWarning UIPopup Show')),
    *(('Kitchen', (f'HubPopups/{popup}', f'call HubPopups/{popup} UIPopup Show'))
      for popup in ('Offline', 'Unavailable', 'NoSpace', 'GetHub', 'HubAsleep'))]


def start(root, **device):
    player = Player(root, '--skip-splash', **device)
    player.do('settle', 'step 160', 'room Kitchen 0.5', 'step 30')
    return player


def add_child(child):
    """So that one can be deleted."""
    child.do('room MainMenu', 'settle', 'step 160', 'tap SlotButton', 'step 60', 'tap NewSlot', 'step 60', 'tap Panel/Save', 'step 30', 'settle', 'step 160')


def is_seen(child, ending):
    found = [thing for thing in child.do(f'find {ending}') if thing['active'] and thing['path'].endswith(ending)]
    return any(thing['screen'] and min(thing['screen'][2:]) > 1 for thing in found)


def open_panels(child, room, way):
    if child.do('room')['room'] != room:
        child.do(f'room {room} 0.5', 'settle', 'step 160')
    for panel, line in way:
        child.do(line, 'settle')
        for _ in range(10):
            child.do('step 40')
            if is_seen(child, panel):
                break
        demand(is_seen(child, panel), True, f'{panel} after "{line}"')
        child.do('step 60')


def back(root):
    child = start(root, date='2030-05-01 12:00')
    add_child(child)
    popups = {thing['path'].split('/')[-1] for thing in child.do('find Popups/') if child.ask(f'get {thing["path"]} UIPopup')['ok']}
    known = {panel.split('/')[-1] for _, *way in WAYS for panel, _ in way}
    demand((len(popups) > 5, popups - known), (True, set()), 'popups that no way leads to')
    for room, *way in WAYS:
        open_panels(child, room, way)
        for depth in reversed(range(len(way))):
            child.do('back', 'step 60')
            demand(([panel for panel, _ in way if is_seen(child, panel)], child.do('room')['room']), ([panel for panel, _ in way[:depth]], room),
                   f'{way[depth][0]}, after the back key')

    # The daily reward waits for two minutes. Closed, it asks again in the next room, and gives its gift then.
    begin = 'call DailyReward/Panel DayRewardPanel BeginDailyGift'
    child.do('room Kitchen 0.5', 'step 30', begin, 'step 260', 'tap DailyReward/Panel/Close', 'step 20')
    demand(child.do('call DailyReward/Panel DayRewardPanel IsVisible'), False, 'after its cross')
    child.do(begin, 'step 140', 'tap DailyReward/Panel/Days/1')
    demand([day for day in range(1, 8) if not child.do(f'get DailyReward/Panel/Days/{day} Button interactable')], [], 'pale days while the gift turns')
    child.do('step 120', 'take DailyReward/Panel/Days/2')
    demand(child.do('get DailyReward/Panel/Days/2 Transform scale')[0] < 0.95, True, 'the gift of tomorrow gives way under a finger')
    child.do('release', 'step 60')
    demand(child.do('call DailyReward/Panel DayRewardPanel IsVisible'), True, 'after taps on the gift that turns, and on the one of tomorrow')
    child.do('tap DailyReward/Panel/Days/1', 'step 120')
    demand((child.do('room')['room'], child.do('call DailyReward/Panel DayRewardPanel IsVisible')), ('Attic', False), 'the gift')
    demand(child.do('problems'), [], 'problems')
    child.quit()


def first(root):
    child = start(root, date='2030-05-01 12:00')
    add_child(child)
    fading = set()
    for room, *way in WAYS:
        open_panels(child, room, way[:-1])
        panel, line = way[-1]
        child.do(line)
        for _ in range(400):
            if is_seen(child, panel):
                break
            child.do('step 1')
        page = next(thing['path'] for thing in child.do(f'find {panel}') if thing['active'] and thing['path'].endswith(panel)).split('/')[0]
        opacity = child.ask(f'get {page} Opacity alpha')
        if opacity['ok']:
            demand(opacity['result'] < 0.5, True, f'{page} begins faintly')
            fading.add(page)
        child.do('step 60', *['back', 'step 60'] * len(way))
    demand(len(fading) > 2, True, f'only {fading} fade in')
    child.quit()


def full(root):
    for size in SHAPES.values():
        parent = Player(root, '--skip-splash', freeMB=50, screen=size, safeArea=[0, 0, *size])
        parent.do('settle', 'step 260')
        for room, buttons in ('MainMenu', ['MainMenu/Play', 'SlotButton']), ('Kitchen', IN_ROOMS):
            parent.do(f'room {room} 0.5', 'step 60')
            note = parent.do('get FreeSpaceWarning/Frame')
            demand(note['active'], True, 'the note')
            for button in buttons:
                demand(overlap(note['screen'], parent.do(f'get {button}')['screen']), False, f'{size}, the note covers {button}')
        if size != [*SHAPES.values()][-1]:
            parent.quit()
    parent.do('tap FreeSpaceWarning/Close', 'pause', 'resume', 'step 60')
    demand(parent.do('get FreeSpaceWarning')['active'], True, 'the note after a pause')
    parent.do('tap FreeSpaceWarning/Close', 'scene 1_Castle', 'settle', 'step 260')
    demand(parent.do('get FreeSpaceWarning')['active'], False, 'the note in the next scene')
    parent.quit()


def shelf(root):
    for name, size in SHAPES.items():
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
        child.do('back', 'step 90')
        demand((child.do('get Shelf BottomMenu isVisible'), child.do('room')['room']), (False, 'Kitchen'), f'{name}, the shelf and the room after the back key')
        child.do('tap Groups/Men', 'step 90')
        child.do('tap Groups/Women', 'step 6')
        child.press('DollsButton', wait=90)  # while the groups change
        demand((child.do('get Shelf BottomMenu isVisible'), child.do('get Groups ZDButtonListPopup isVisible')), (False, False),
               f'{name}, the shelf and its buttons after the violet button')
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


def once(root):
    child = start(root, date='2030-05-01 12:00')
    add_child(child)
    child.do('set CurrentDay ScriptableIntValue _value 7')  # no daily reward over the rooms
    pages = {'SlotButton/Face': 'SlotScreen(Clone)/List', 'GrownUpsButton': 'GrownUpsPage', 'TowerTop(Clone)/Sway/Tile': 'PromotionScreen(Clone)/Board',
             'TowerGame(Clone)/Sway/Tile': GATE, 'Fixed/Sibling/Picture': GATE}

    def middle(thing):
        x, y, width, height = next(found['screen'] for found in child.do(f'find {thing}') if found['active'] and found['screen'])
        return f'{x + width / 2} {y + height / 2}'

    for button, page in pages.items():
        for gap in (-6, -1, 0, 1, 2, 6, 11, 14):  # frames from one finger's press of the play button to the other one's lift
            child.do('room MainMenu 0.5', 'settle', 'step 160')
            play, other = middle('MainMenu/Play/Size/Picture'), middle(button)
            events = sorted([(0, f'touch 0 down {play}'), (5, f'touch 0 up {play}'), (gap - 3, f'touch 1 down {other}'), (gap, f'touch 1 up {other}')])
            for (now, line), (then, _) in zip(events, [*events[1:], (60, '')]):
                child.do(line, *[f'step {then - now}'] * (then > now))
            child.do('settle', 'step 60')
            demand(is_seen(child, page), child.do('room')['room'] == 'MainMenu', f'{page} over {child.do("room")["room"]}, {gap} frames after the play button')
            if is_seen(child, page):
                child.do('back', 'step 60')

    open_panels(child, 'MainMenu', [SLOTS, DELETE])
    no = middle('DeleteQuestion/Panel/No')
    child.do(*[f'touch 0 down {no}', 'step 3', f'touch 0 up {no}', 'step 7'] * 2, 'step 60')
    demand([panel for panel in ('ProfileEditor', 'DeleteQuestion') if is_seen(child, panel)], [], 'after a double tap on the red button')
    child.do('back', 'step 60')

    carousel = 'CarouselScreen(Clone)', 'tap CarouselBanner(Clone)/Shown/Slide/Tile'
    open_panels(child, 'Kitchen', [carousel])
    child.do('pause', 'resume', 'settle', 'step 160')
    demand((child.do('room')['room'], is_seen(child, carousel[0])), ('MainMenu', False), "the carousel's page after a pause")
    child.do('room GPS 1', 'step 500', 'tap Body/TakeOff', 'step 120')
    open_panels(child, 'GPS', [carousel])
    while not child.do('call TravelMap VelmiraMap IsVisible'):
        child.do('step 30')
    for seen in (False, True), (False, False):
        child.do('back', 'step 30')
        demand((is_seen(child, carousel[0]), child.do('call TravelMap VelmiraMap IsVisible')), seen, 'the page over the map, and the map, after the back key')
    child.quit()


if __name__ == '__main__':
    tell(back, first, full, shelf, once, notch)
