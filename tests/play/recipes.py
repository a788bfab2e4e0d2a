#!/usr/bin/env python3
"""Every recipe, made by a finger that wavers: recipes.py GAME [--times N] [--seed N] [DISH...]

A small child carries a thing over the vessel, beyond it, back, and lets go late. That makes the dish all the same, however
far and wherever the finger strays, and however long it rests.
"""
import argparse
import os
import random
import sys
import tempfile

from run import Failed, Game, check

# A room: its scene, its name, where the camera shows all of it, and what is tapped on arrival.
FRIDGE = 'Home', 'Kitchen', 0, ['Fridge/Door', 'Freezer']
OVEN = 'Home', 'Kitchen', 0, ['Freezer', 'OvenDoor']
SINK = 'Home', 'Kitchen', 0.5, ['Drinks']
CAULDRON = '3_Wizard', 'TreeRoom', 0.1, []
MERGER = '3_Wizard', 'SecretRoom', 0, []
SOUP = '3_Wizard', 'KitchenRoom', 0.6, []
BAKERY = '1_Castle', 'CastleKitchen', 1, []
ICE = '2_Village', 'GPS', 0.3, []
TAILOR = '2_Village', 'Tailor', 1, []
SCHOOL = '2_Village', 'School', 1, ['MonsterCabinet/Hinge/Door']

# What goes where, the frames that it takes, and what is then to be seen.
LEFT, RIGHT = '439.37 3.7', '442.63 3.7'
DISHES = {
    'pancakes': (FRIDGE, ['Flour > MixingBowl', 'Banana > MixingBowl'], 210, 'find MixingBowl/Board/', '. says "Pancakes"'),
    'smoothie': (FRIDGE, ['Milk > MixingBowl', 'Strawberry > MixingBowl'], 210, 'find MixingBowl/Board/', '. says "Smoothie"'),
    'pudding': (FRIDGE, ['Chocolate > MixingBowl', 'Milk > MixingBowl'], 210, 'find MixingBowl/Board/', '. says "Pudding"'),
    'muffin': (FRIDGE, ['Egg1 > MixingBowl', 'Milk > MixingBowl', 'Flour > MixingBowl'], 210, 'find MixingBowl/Board/', '. says "Muffin"'),
    'toast': (FRIDGE, ['Toast1 > Toaster'], 390, 'get Toast1/Look/Sprites SpriteRenderer sprite', '. == "food-toast"'),
    'egg': (FRIDGE, ['Egg2 > Pan', 'tap Knob'], 250, 'get Egg2 ZDEEgg isCooked', '. == true'),
    'sausage': (FRIDGE, ['tap Knob', 'Sausage > Pan'], 250, 'get Sausage ZDEFoodItem isCooked', '. == true'),
    'pie': (OVEN, ['Pie > 156.3 2.4', 'tap OvenDoor'], 300, 'get Pie ZDEFoodItem isCooked', '. == true'),
    'lemonade': (SINK, ['Lemonade > Trolley/Glass'], 70, 'get Trolley/Glass ZDECup scale', '. > 0.3'),
    'coffee': (SINK, ['Mug > 168.5 0.8', 'Kettle > Mug'], 70, 'get Mug/Look/Sprites/Coffee Transform scale', '0 >= 1'),
    'water': (SINK, ['SpareGlass > Tap/Sink', 'tap Tap/Water'], 150, 'get SpareGlass ZDECup scale', '. >= 1'),

    'mushroom brew': (CAULDRON, ['BrownLeaf > Cauldron', 'Mushroom > Cauldron'], 70, 'get Cauldron ZDCWizardTreeRoomCauldron lastRecipe', '. == "mushroom_cauldron"'),
    'leaf brew': (CAULDRON, ['BrownLeaf > Cauldron'], 70, 'get Cauldron ZDCWizardTreeRoomCauldron lastRecipe', '. == "leaf_cauldron_brown"'),
    'dust brew': (CAULDRON, ['FairyDust > Cauldron'], 70, 'get Cauldron ZDCWizardTreeRoomCauldron lastRecipe', '. == "treeRoom_Bottle_FairyDust"'),
    'water brew': (CAULDRON, ['Pitcher > Cauldron'], 120, 'get Cauldron ZDCWizardTreeRoomCauldron lastRecipe', '. == "pitcher_cauldron"'),
    'drink': (CAULDRON, ['Mushroom > Cauldron', 'TealBowl > Cauldron', 'TealBowl > OldOrrin/Look/Sprites/Head/Smile'], 70,
              'get OldOrrin/Look/Sprites/Head/Nose/Picture SpriteRenderer sprite', '. == "cursed-nose"'),
    'key': (CAULDRON, ['Spot/Clover > Cauldron', 'Spot/Rose > Cauldron', 'Spot/Gem > Cauldron'], 120, 'get CauldronKey', 'position.1 < 2'),

    'flower potion': (MERGER, [f'Spot/Earth > {LEFT}', f'Spot/Water > {RIGHT}'], 330, 'get Merger/Middle/FlowerPotion', 'active == true'),
    'steam potion': (MERGER, [f'Spot/Water > {LEFT}', f'Spot/Fire > {RIGHT}'], 330, 'get Merger/Middle/SteamPotion', 'active == true'),
    'frost potion': (MERGER, [f'Spot/Wind > {LEFT}', f'Spot/Water > {RIGHT}'], 330, 'get Merger/Middle/FrostPotion', 'active == true'),
    'lava potion': (MERGER, [f'Spot/Fire > {RIGHT}', f'Spot/Earth > {LEFT}'], 330, 'get Merger/Middle/LavaPotion', 'active == true'),
    'lightning potion': (MERGER, [f'Spot/Fire > {RIGHT}', f'Spot/Wind > {LEFT}'], 330, 'get Merger/Middle/LightningPotion', 'active == true'),
    'autumn potion': (MERGER, [f'Spot/Earth > {RIGHT}', f'Spot/Wind > {LEFT}'], 330, 'get Merger/Middle/AutumnPotion', 'active == true'),
    'rainbow potion': (MERGER, [f'Spot/Wind > {LEFT}'], 330, 'get Merger/Middle/RainbowPotion', 'active == true'),

    'lightning': (SOUP, ['PinkPotion > SoupCauldron/Soup'], 5, 'get Saved/Cloud/Lightning SpriteRenderer sprite', '. says "weather-flash"'),
    'soup': (SOUP, ['CauldronLadle > 205.8 3.8', 'CauldronLadle > SpareBowl/Rim'], 70, 'get SpareBowl ZDEBowl sprites', '. != []'),

    'cupcakes': (BAKERY, ['press CakeOven/Icon'], 170, 'get Cupcakes/Place/Cupcake1', 'active == true'),
    'pizza': (BAKERY, ['press DragonOven/Icon'], 170, 'get Pizzas/Place/Pizza1', 'active == true'),
    'pretzel': (BAKERY, ['Box/Tray > 270.56 2.9', 'press BreadOven/Open'], 310, 'get Pretzel', 'active == true'),
    'meat': (BAKERY, ['Meat > 270.56 2.9', 'press BreadOven/Open'], 310, 'get Meat ZDEFoodItem isCooked', '. == true'),

    'chocolate cone': (ICE, ['IceCart/Cones > 56.4 3.6'], 150, 'get Chocolate/Cone1/Look/Sprites/Swirl', 'active == true'),
    'vanilla cone': (ICE, ['IceCart/Cones > 57.45 3.6'], 150, 'get Vanilla/Cone1/Look/Sprites/Swirl', 'active == true'),
    'strawberry scoop': (ICE, ['spoon_icecream > 58.5 3.2'], 70, 'get spoon_icecream/Look/Sprites/Tip SpriteRenderer color', '. ~ [1, 0.56, 0.71, 1]'),
    'mint scoop': (ICE, ['spoon_icecream > 59.6 3.2'], 70, 'get spoon_icecream/Look/Sprites/Tip SpriteRenderer color', '. ~ [0.56, 0.88, 0.63, 1]'),

    'cure': (TAILOR, ['Blossom > 317.9 3.8', 'Mushroom > 320.7 3.8'], 70, 'get Cure1', 'active == true'),

    'bear': (SCHOOL, ['BearFabric > 408.1 3.7', 'Thread > 409.1 5', 'Stuffing > 410.2 3.8'], 180, 'get Needle/SoftToy', 'active == true'),
    'colour': (SCHOOL, ['RedPaint > 414.2 5.7', 'LeftFlask > 415.4 3.9'], 250, 'get LeftFlask/Look/Sprites/Liquid ZDEWaterSpriteController fill', '. == 1'),
    'bubbles': (SCHOOL, ['tap Burner/Look/Sprites/Knob', 'RightFlask > 417.1 5.1'], 120, 'sounds', '*.clip has "bubbles-loop"'),
    'monster': (SCHOOL, ['LeftFlask > 415.4 3.9', 'step 180', 'LeftFlask > Monster'], 220, 'get LeftFlask/Look/Sprites/Liquid ZDEWaterSpriteController fill', '. == 0'),
}


class Kitchen(Game):
    def __init__(self, program, root, place, chance):
        scene, self.room, self.camera, doors = place
        self.chance = chance
        small = os.path.join(os.path.dirname(os.path.abspath(__file__)), 'devices', 'Small.json')
        super().__init__(program, root, ['--skip-splash', '--scene', scene, '--device', small])
        self.do('settle', 'step 90', f'seed {chance.randrange(1000)}')
        self.look()
        for door in doors:
            self.do(f'tap {door}', 'step 40')

    def hold(self, x, y, least, most):
        """For some seconds, also while the room slides below the finger."""
        for _ in range(int(12 * self.chance.uniform(least, most))):
            self.do(f'touch 0 move world {x} {y}', 'step 5')

    def look(self):
        """Where all of it is in view: a finger at the edge slides the room."""
        self.do(f'room {self.room} {self.camera}', 'step 10')

    def waver(self, thing, vessel):
        """Over the vessel, beyond it, back, and let go late."""
        self.do(f'step {self.chance.randint(10, 60)}')
        self.look()
        x, y = (each + self.chance.uniform(-0.2, 0.2) for each in self.place(vessel))
        right, up = self.chance.choice([(-1, 0), (1, 0), (0, 1), (-1, 1), (1, 1)])
        far = self.chance.uniform(0.5, 2.5)
        self.do(f'take {thing}')
        for spot in (x, y), (x + right * far, y + up * far), (x, y):
            self.do('bring %s %s' % spot)
            self.hold(*spot, 0.1, 1)
        self.hold(x, y, 0.5, 1.5)
        self.do('release')

    def press(self, thing):
        """Long, and with a finger that trembles."""
        self.look()
        x, y = self.place(thing)
        self.do(f'touch 0 down world {x} {y}', 'step 3')
        for _ in range(self.chance.randint(1, 30)):
            x, y = x + self.chance.uniform(-0.04, 0.04), y + self.chance.uniform(-0.04, 0.04)
            self.do(f'touch 0 move world {x} {y}', 'step 1')
        self.do(f'touch 0 up world {x} {y}', 'step 1')


def cook(game, steps, frames, question, expectation):
    for step in steps:
        if '>' in step:
            game.waver(*map(str.strip, step.split('>')))
        elif step.startswith('press'):
            game.press(step.split()[1])
        else:
            game.do(step)
    game.do(f'step {frames}')
    check(game.ask(question), expectation)


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument('game', type=os.path.abspath)
    parser.add_argument('dishes', nargs='*')
    parser.add_argument('--times', type=int, default=1)
    parser.add_argument('--seed', type=int, default=1)
    wanted = parser.parse_intermixed_args()
    faults = []
    for name in wanted.dishes or DISHES:
        place, *recipe = DISHES[name]
        for seed in range(wanted.seed, wanted.seed + wanted.times):
            with tempfile.TemporaryDirectory(prefix='recipe-') as root:
                game = Kitchen(wanted.game, root, place, random.Random(f'{name}{seed}'))
                try:
                    cook(game, *recipe)
                except Failed as failure:
                    faults.append(f'{name}, seed {seed}: {failure}')
                    print(faults[-1], flush=True)
                game.process.kill()
                game.process.wait()
    sys.exit(1 if faults else 0)


if __name__ == '__main__':
    main()
