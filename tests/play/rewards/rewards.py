#!/usr/bin/env python3
"""Rewards that outlast a run of the game: rewards.py GAME STORY

  gifts   every gift of every location is taken by finger, and is there once after a kill and after a save
  days    seven days bring seven gifts, and a kill loses none
  files   a broken or foreign currency, unlock or reward file costs one line
"""
import glob
import os
import sys

sys.path.insert(0, os.path.dirname(os.path.dirname(os.path.abspath(__file__))))
from story import Player, demand, tell

DAY_GIFTS = ['DayGiftCrown', 'DayGiftTeddy', 'DayGiftBall', 'DayGiftMask', 'DayGiftRocket', 'DayGiftWand', 'DayGiftPuppy']


class Child(Player):
    def __init__(self, root, scene='Home', day=1):
        super().__init__(root, '--skip-splash', '--scene', scene, date=f'2030-05-{day:02} 12:00')
        self.do('settle', 'step 10')

    def named(self, name):
        return [thing for thing in self.do(f'find {name}') if thing['path'].split('/')[-1] == name]

    def shown(self, names):
        """Those that are switched on; one that is there twice is named twice."""
        return [name for name in names for thing in self.named(name) if thing['active']]

    def hearts(self):
        return int(self.do('get HeartCounter/Number Label text'))

    def gaps(self, button):
        """In the row of a button, the hearts and the fuel."""
        row = [self.do(f'get {name}')['screen'] for name in (button, 'HeartCounter', 'FuelCounter')]
        return [round(right[0] - left[0] - left[2], 1) for left, right in zip(row, row[1:])]

    def use_shelf(self):
        self.do('tap DollsButton', 'step 90')
        group = next(thing['path'] for thing in self.do('find InRooms/Groups/') if thing['screen'] and thing['path'].split('/')[-2] == 'Groups')
        self.do(f'tap {group}', 'step 90', 'tap DollsButton', 'step 90')

    def sees_daily_reward(self):
        return self.do('call DailyReward/Panel DayRewardPanel IsVisible')


def gifts(root):
    for number, scene in enumerate(['Home', '1_Castle', '2_Village', '3_Wizard', '4_Fairy']):
        child = Child(root, scene)
        names = [thing['path'].split('/')[-1] for thing in child.do('find GPS/Saved/Gifts/') if thing['path'].count('/') == 3]
        names.append('GiftBunting')
        demand((len(names), child.shown(names)), (6, []), f'{scene}, at first')
        child.do('room GPS 0.3', 'step 5', 'tap GiftButton', 'step 90', 'back', 'step 5')
        demand((child.do('room')['room'], child.named('GiftBubble(Clone)')), ('GPS', []), 'after the back key')
        gaps = child.gaps('GiftButton')
        for taken in range(6):
            child.do('tap GiftButton', 'step 90')
            bubbles = child.named('GiftBubble(Clone)')
            demand(len(bubbles), min(3, 6 - taken), 'bubbles')
            x, y, width, height = bubbles[-1]['screen']
            tap = [f'touch 0 {action} {x + width / 2} {y + height / 2}' for action in ('down', 'up')]
            child.do(*tap, 'step 20')
            before = child.shown(names)
            demand(len(before), taken, 'after a look into the bubble')
            child.do(*tap, 'step 60')
            arrived = [name for name in child.shown(names) if name not in before]
            demand(len(arrived), 1, 'gifts after the second tap')
            demand(child.named(arrived[0])[0]['screen'] is not None, True, f'{arrived[0]} is seen')
            child.do('step 90')
        for name in names[:-1]:
            demand(child.named(name)[0]['position'][1] < 4.5, True, f'{name} has come down from its bubble')
        demand(child.hearts(), 5 + 6 * (number + 1), 'hearts')
        demand(child.shown(['GiftButton']), [], 'the button of no more gifts')
        demand(child.gaps('DollsButton'), gaps, 'the gaps in the row of buttons')
        child.use_shelf()
        demand(child.gaps('DollsButton'), gaps, 'the gaps after the shelf was open')
        demand(child.do('problems'), [], 'problems')
        child.kill()
        for how in ('a kill', 'a save'):
            child = Child(root, scene)
            demand((child.shown(names), child.shown(['GiftButton'])), (names, []), f'{scene}, after {how}')
            child.do('room GPS 0.3', 'step 5')
            child.use_shelf()
            demand(child.gaps('DollsButton'), gaps, f'the gaps after {how} and the shelf')
            child.do('pause')
            demand(child.do('problems'), [], 'problems')
            child.quit()


def days(root):
    child = Child(root)
    child.do('room Living 0.5', 'step 7000', 'room Kitchen 0.5', 'step 120')
    demand(child.sees_daily_reward(), False, 'in the first two minutes')
    child.do('step 240')
    for day in range(1, 8):
        demand((child.sees_daily_reward(), child.do('get Kitchen AudioSource mute')), (True, True), f'the panel and the silence on day {day}')
        if day == 2:
            child.do('pause', 'resume', 'step 10')
            demand(child.sees_daily_reward(), False, 'on the title')
            child.do('room Kitchen 0.5')
        child.do('step 260', 'tap Panel/Collect', 'tap Panel/Collect', 'step 120')
        demand((child.do('room')['room'], child.shown(DAY_GIFTS)), ('Attic', DAY_GIFTS[:day]), f'day {day}')
        demand(len(child.shown(['Present'])), 7 - day, 'wrapped presents')
        child.do('room Kitchen 0.5', 'step 120')
        demand((child.sees_daily_reward(), child.do('get Kitchen AudioSource mute')), (False, False), 'the panel and the silence later')
        demand((child.hearts(), child.do('problems')), (5 + day, []), 'later that day')
        if day % 2:
            child.kill()
        else:
            child.do('pause')
            child.quit()
        child = Child(root, day=2 * day + 1)
        demand(child.shown(DAY_GIFTS), DAY_GIFTS[:day], f'the morning after day {day}')
        child.do('room Kitchen 0.5', 'step 120')
    demand(child.sees_daily_reward(), False, 'after the seventh gift')
    child.quit()


def files(root):
    child = Child(root)
    child.do('call Fuel CurrencyType GiveOneCurrency', 'room Attic 0', 'step 5', 'tap RedChest', 'step 5')
    fuel, hearts, chest = (child.do(f'get {asset} ScriptableObjectWithID _GUID') for asset in ('Fuel', 'Hearts', 'MusicBoxTag'))
    child.do('call DailyReward/Panel DayRewardPanel GetDayReward', 'step 60', 'call GiftScreen/Bubbles GiftSystemPanel ShowGiftScreen 1',
             'step 60', *['touch 0 down 240 135', 'touch 0 up 240 135', 'step 5'] * 2, 'pause')
    child.quit()

    def copies(name):
        return glob.glob(os.path.join(root, '**', name), recursive=True)

    demand([len(copies(name)) for name in (fuel, hearts, chest)], [1, 2, 2], 'files of fuel, hearts and the chest')
    amount = 'get {} CurrencyType _amount'.format
    is_open = 'get MusicBoxTag ObjectUniqueTag _isUnlocked'
    day = 'get CurrentDay ScriptableIntValue _value'
    # name, how many of its copies, content; then lines in the log, and a question with its answer
    for name, count, content, lines, question, answer in (
            (fuel, 1, b' +41\n', 0, amount('Fuel'), 41),
            (fuel, 1, b'plenty', 1, amount('Fuel'), 3),
            (fuel, 1, b'4294967296', 1, amount('Fuel'), 3),
            (hearts, 1, b'\x89PNG\r\n', None, amount('Hearts'), 8),
            (hearts, 2, b'12 13', 2, amount('Hearts'), 5),
            (chest, 1, b'12345', None, is_open, True),
            (chest, 2, b'12345', 2, is_open, False),
            ('UnlockedGifts.data', 1, b'[1, "two", 4.5]', 0, 'get GiftButton', None),
            ('UnlockedGifts.data', 1, b'\x00\xff[', 1, 'get GiftButton', None),
            ('DailyState.data', 1, b'<html>', 1, day, 0),
            ('DailyState.data', 1, b'{"CurrentDay":50,"CurrentYearDay":3}', 0, day, 50),
            ('DailyState.data', 1, b'{"CurrentDay":-4,"CurrentYearDay":3}', 0, day, -4)):
        paths = copies(name)[:count]
        before = [open(path, 'rb').read() for path in paths]
        for path in paths:
            with open(path, 'wb') as file:
                file.write(content)
        child = Child(root)
        child.do('room Attic 0', 'step 260', 'pause', 'resume', 'step 10')
        said = child.do('problems')
        # Of two copies the shared one counts, so a broken one may never be opened.
        demand(len(said) <= 1 if lines is None else len(said) == lines, True, f'{content} in {name} says {said}')
        found = child.do(question)
        demand(found if answer is not None else None, answer, f'{content} in {name}')
        child.quit()
        for path, whole in zip(paths, before):
            with open(path, 'wb') as file:
                file.write(whole)


if __name__ == '__main__':
    tell(gifts, days, files)
