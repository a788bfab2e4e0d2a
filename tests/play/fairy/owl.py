#!/usr/bin/env python3
"""The owl's search in the parents' room, by finger: owl.py GAME STORY [--pictures FOLDER]

  reward   two searches to their prizes, with a child's mistakes on the way
  breaks   the exit button, the back key, a pause and a kill, at every stage of a search
"""
import os
import sys

sys.path.insert(0, os.path.dirname(os.path.dirname(os.path.abspath(__file__))))
from run import Failed
from story import Player, demand, tell

PETS = ['Hedgehog', 'Bunny', 'Fox', 'Unicorn']


class Child(Player):
    def __init__(self, root):
        super().__init__(root, '--skip-splash', '--scene', '4_Fairy', screen=[1920, 1080], safeArea=[0, 0, 1920, 1080])
        self.do('settle', 'step 10', 'seed 1')
        self.enter()

    def enter(self):
        self.do('room ParentsRoom 0', 'step 30')

    def shows(self, thing):
        return self.do(f'get {thing}')['active']

    def things(self):
        return {each['path'].split('/')[-1] for each in self.do('touchables ParentsRoom') if each['carried'] and each['at']}

    def where(self, thing):
        return '%s %s' % tuple(self.do(f'get {thing}')['position'][:2])

    def catch(self):
        """Shines the light on the next pet that peeps out, and taps it."""
        for _ in range(40):
            for pet in PETS:
                catch = f'Search/{pet}/{"Wing/" * (pet == "Unicorn")}Catch'
                if self.do(f'get {catch} ZDCFairyMiniGamePets hasBeenSpawned'):
                    self.do(f'tap {self.where(catch)}')
                    self.picture('light')
                    demand(self.do(f'reach Search/{pet}')['seen'] > 0.5, True, f'the {pet} is seen in the light')
                    self.do(f'tap {self.where(catch)}')
                    if self.do(f'get {catch} ZDCFairyMiniGamePets hasBeenFound'):
                        return pet
            self.do('step 15')
        raise Failed('no pet could be caught')

    def catch_where_the_light_rests(self):
        """One tap is enough for a pet that peeps out in the light, also beside its middle."""
        x, y = map(float, self.where('Search/Hedgehog/Catch').split())
        self.do(f'tap {x - 1.8} {y}')
        for _ in range(400):
            if self.do('get Search/Hedgehog/Catch ZDCFairyMiniGamePets hasBeenSpawned'):
                self.do('step 10', f'tap {self.where("Search/Hedgehog/Catch")}')
                demand(self.do('get Search/Hedgehog/Catch ZDCFairyMiniGamePets hasBeenFound'), True, 'one tap')
                return
            self.do('step 5')
        raise Failed('the hedgehog never came')

    def drag(self, pet, silhouette):
        self.do(f'take {self.where("Search/" + pet)}', f'bring {self.where(silhouette + "Place")}')
        demand(self.do(f'get {silhouette}Place/Highlight SpriteRenderer enabled'), True, 'the highlight')
        self.picture('menu')
        self.do('release')

    def find_all(self, clumsy=False):
        left = set(PETS)
        while left:
            pet = self.catch()
            left.remove(pet)
            self.do('step 130')
            if clumsy and left:
                self.drag(pet, min(left))
                self.do('step 35')
                demand(self.where('Search/' + pet), '301.5 5.0', 'a pet that was dropped on the wrong silhouette')
            self.drag(pet, pet)
            self.do('step 165')
        demand(self.shows('Search/Medal'), True, 'the medal')
        demand(self.do('get Dark/NoEyes SpriteMask enabled'), False, 'without the light, eyes are cut by it')

    def expect_daylight(self, things, when):
        for part in ('OwlSearch/Search', 'OwlSearch/Dusk', 'OwlSearch/Eyes'):
            demand(self.shows(part), False, f'{part} {when}')
        demand(self.do('get Menus/Buttons Canvas enabled'), True, f'the buttons {when}')
        demand(things - self.things(), set(), f'things lost {when}')
        demand('owl-tiptoe' in [each['clip'] for each in self.do('sounds')], False, f'the music {when}')
        demand(self.do('problems'), [], f'problems {when}')


def reward(root):
    child = Child(root)
    things = child.things()
    for search, prizes in enumerate([{'GoldGem', 'PlushHedgehog'}, {'PlushBunny', 'PlushFox'}]):
        child.do('tap OwlSearch/Owl', 'step 20')
        child.picture('dusk')
        child.do('tap OwlSearch/Owl', 'step 45')
        demand(child.things(), set(), 'loose things in the dark')
        demand(child.do('get Menus/Buttons Canvas enabled'), False, 'the buttons in the dark')
        child.do('tap GemLamp/Orb')
        demand(child.do('get GemLamp/Orb ZDCFairyMagicEffect isOn'), False, 'the lamp under the dark took the finger')
        child.find_all(clumsy=search == 0)
        child.picture('medal')
        child.do('tap 301.5 5', 'tap 301.5 5', 'step 70')
        child.picture('prizes')
        child.do('step 100')
        demand(child.things() - things, prizes, 'the prizes')
        hidden = [prize for prize in prizes if child.do(f'reach {prize}')['free'] < 0.3]
        demand(hidden, [], 'prizes that others hide')
        things |= prizes
        child.expect_daylight(things, 'after the reward')

    # What the dark hides is not out of play: an empty nest gives a new gem, and the first one is back with the light.
    child.do('tap OwlSearch/Owl', 'step 65', *3 * ['call Saved/OwlPrizes ZDClickSpawner GenerateNewItem'])
    rest = {'PlushUnicorn', 'OwlTiara', 'GoldGem'}
    demand(child.things(), rest, 'what was left in the nest')
    child.do('tap Search/Exit', 'step 100')
    things |= rest

    # A nest that gives nothing lets the search end by itself.
    child.do('set Saved/OwlPrizes ZDClickSpawner canSpawn false', 'tap OwlSearch/Owl', 'step 65')
    for _ in PETS:
        pet = child.catch()
        child.do('step 62')
        child.drag(pet, pet)
        child.do('step 165')
    child.expect_daylight(things, 'after a search without reward')
    child.quit()


def breaks(root):
    child = Child(root)
    child.do('room KidsRoom 0', 'step 10', 'take Poppy/Look/Sprites/Head', 'bring 438 5', 'room ParentsRoom 0',
             'touch 0 move world 300.8 1.2', 'step 20', 'touch 0 up world 300.8 1.2', 'step 90')
    things = child.things()
    demand('Poppy' in things, True, 'a doll in the room')

    def in_the_dark():
        child.do('step 65')
        demand(child.shows('Poppy'), False, 'a standing doll in the dark')

    def pet_in_hand():
        in_the_dark()
        pet = child.catch()
        child.do('step 70', f'take {child.where("Search/" + pet)}')

    def medal():
        in_the_dark()
        child.find_all()

    def gem_in_flight():
        medal()
        child.do('tap 301.5 5', 'step 10')

    ways = {'the back key': ['back', 'step 60'], 'a pause': ['pause', 'resume', 'settle'],
            'the exit button': ['touch 1 down 1646 926', 'step 3', 'touch 1 up 1646 926', 'step 2']}
    for stage, names in [(lambda: child.do('step 20'), ['the back key', 'a pause']), (in_the_dark, ways), (pet_in_hand, ways),
                         (medal, ['the exit button']), (gem_in_flight, ['a pause'])]:
        for name in names:
            child.do('tap OwlSearch/Owl')
            stage()
            child.do(*ways[name])
            child.ask('touch 0 up 960 540')  # refused unless that finger still holds a pet
            child.do('step 5')
            child.enter()
            child.do('step 60')
            child.expect_daylight(things, f'after {name} ({stage.__name__})')
    demand(child.things() - things, {'GoldGem', 'PlushHedgehog', 'PlushBunny', 'PlushFox'}, 'what was won all the same')

    # What is falling when the darkness comes is not left in mid-air.
    child.do('room ParentsRoom 0.5', 'step 5', 'touch 1 down world %s' % child.where('Fiddle'), 'step 20', 'touch 1 move world 305 9', 'step 10')
    child.do('tap OwlSearch/Owl', 'step 45', 'touch 1 up world 305 9', 'step 30')
    demand(child.do('get Fiddle')['position'][1] > 5, True, 'the fiddle was hidden in its fall')
    child.do('tap Search/Exit', 'step 120')
    demand(child.do('get Fiddle')['position'][1] < 2.1, True, 'the fiddle is on the floor')

    # Nor is what a finger still holds.
    child.do('touch 1 down world %s' % child.where('Fiddle'), 'step 20', 'touch 1 move world 305 8', 'step 10')
    child.do('tap OwlSearch/Owl', 'step 100', 'touch 1 up world 305 8', 'step 30', 'tap Search/Exit', 'step 120')
    demand(child.do('get Fiddle')['position'][1] < 2.1, True, 'the fiddle that was held is on the floor')
    child.expect_daylight(things, 'after a search that began with a thing in hand')

    child.do('tap OwlSearch/Owl', 'step 100')
    child.catch_where_the_light_rests()
    child.do('pause')
    child.process.kill()
    child.process.wait()
    child = Child(root)
    child.expect_daylight(things, 'after a kill')
    child.quit()


if __name__ == '__main__':
    tell(reward, breaks)
