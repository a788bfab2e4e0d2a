#!/usr/bin/env python3
"""What a child has begun goes on, whatever the game begins by itself: undisturbed.py GAME [PLAY] [--every N]

Each of PLAYS is played once alone, and once with each of INTERRUPTIONS at three moments; then the same has to be true.
Only a pause and a way to another room may end it. Then it can be begun anew, and ends as it did alone. A machine also ends
its work when the game itself has ended meanwhile, as soon as it is started again.
"""
import argparse
import os
import sys
import tempfile

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
import story
from run import Failed

ADS = {'gated': {'interstitial': 'fills'}, 'direct': {'interstitial': 'fills'}}

# The scene and its room; what is prepared, how it begins, and how many frames it can be met in; what is asked when it is over.
PLAYS = {
    'climb': ('Home', 'GPS 1', [], ['step 560', 'tap Body/TakeOff'], 900, ['call TravelMap VelmiraMap IsVisible']),
    'flight': ('Home', 'GPS 1', [], ['step 560', 'tap Body/TakeOff', 'step 900', 'tap World/Castle'], 200, ['step 100', 'settle', 'step 10', 'scene']),
    'owl': ('4_Fairy', 'ParentsRoom 0', [], ['tap OwlSearch/Owl'], 180, ['get OwlSearch/Search', 'get Menus/Buttons Canvas enabled']),
    'dragon': ('3_Wizard', 'MinigameRoom 0.5', [], ['tap 723 3', 'step 12', 'tap 723 3'], 48, ['get Board/Score Picture enabled', 'watch 10']),
    'joust': ('1_Castle --stage vehicles', 'GPS 0.33', ['carry 57.9 2.5 to 54.9 4.3', 'carry 60.5 2.8 to 63.3 4.3'], ['tap Gong'], 60,
              ['get LeftWinner', 'get RightWinner']),
    'rocket': ('Home', 'Attic 1', ['call Shelf BottomMenu SwapGroups "ChildMale"', 'step 60', 'carry Ben to 552.3 3.6',
                                   'call Shelf BottomMenu HideMenu true', 'step 60'], ['tap Console/Go'], 55, ['step 60', 'room']),
    'lift': ('4_Fairy', 'Glade 0', ['carry Clover to 101.7 2.6'], ['tap Glade/Fixed/Lift/Button'], 210, ['room']),
    'drone': ('Home', 'GPS 0.65', [], ['carry Drone to 71.4 1'], 120, ['sounds']),
    'film': ('Home', 'Attic 1', [], ['tap GoldenBunny/Lock'], 420, ['get GoldenBunnyTag ObjectUniqueTag _isUnlocked']),
    'shelf': ('Home', 'Attic 1', ['call KitTag ObjectUniqueTag SetIsUnlocked true', 'step 100'],
              ['tap DollsButton', 'step 90', 'tap Groups/Girls'], 150, ['get objects/Kit']),
    # Machines, which go on for whoever leaves the room.
    'washer': ('Home', 'Cellar 1', ['tap NewWasher/Door', 'step 20', 'carry Hamper/Inside/Shirt to NewWasher/Drum', 'tap NewWasher/Door', 'step 20'],
               ['tap NewWasher/Button'], 620, ['get Drum/Shirt/Look/Sprites/Stains SpriteRenderer color', 'get NewWasher/Button ZDEHomeWashingMachine isOn']),
    'oven': ('1_Castle', 'CastleKitchen 1', [], ['tap CakeOven/Icon'], 100, ['step 30', 'find Cupcakes/Place/', 'get CakeOven/Open']),
    'dragon oven': ('1_Castle', 'CastleKitchen 1', [], ['tap DragonOven/Icon'], 100, ['step 30', 'find Pizzas/Place/', 'get DragonOven/Open']),
    'bread oven': ('1_Castle', 'CastleKitchen 1', ['carry Box/Tray to 270.56 2.9'], ['tap BreadOven/Open'], 260,
                   ['step 30', 'get Box/Tray/Look/Sprites/Tin SpriteRenderer sprite', 'get BreadOven/Open']),
    'hat': ('2_Village', 'Tailor 0.5', ['carry Boater to 302.3 4'], ['take StarSpool', 'bring 304.4 6', 'release'], 90,
            ['step 10', 'get Needle/Boater/Look/Sprites/threadDecor SpriteRenderer sprite']),
    'wig': ('2_Village', 'Tailor 0.5', ['tap DollsButton', 'step 90', 'tap Groups/TeenBoys', 'step 90', 'carry Jun/Look/Sprites/Head to 307.8 4.1',
                                        'call Shelf BottomMenu HideMenu true', 'step 60'], ['tap WigMachine/Tick'], 110, ['find Jun/Look/Sprites/Hat/']),
    'toy': ('2_Village', 'School 1', ['carry BearFabric to 408.1 3.7', 'carry Thread to 409.1 5'], ['take Stuffing', 'bring 410.2 3.8', 'release'], 30,
            ['step 10', 'find Needle/']),
    'loom': ('3_Wizard', 'WorkShopRoom 1', ['carry YarnBasket to Loom/Spindle', 'listen Loom/Cloth ConjuringSpawner'], ['tap Loom/OffLever'], 120,
             ['step 10', 'events']),
}


def gist(answer):
    """What counts of an answer: names of what is active, moves or sounds."""
    if type(answer) is int:
        return None                            # merely how many frames have passed
    if isinstance(answer, dict):
        if 'moved' in answer:
            return 'gates move' if any('/Gate' in path for path in answer['moved']) else 'gates stand still'
        return answer.get('active', answer.get('room', answer))
    if isinstance(answer, list) and answer and isinstance(answer[0], dict):
        if 'clip' in answer[0]:
            return any(each['clip'] == 'propeller-loop' for each in answer)
        return sorted(each['path'].split('/')[-1] for each in answer if each.get('active', True) and '/sound_' not in each['path'])
    return answer


def bubbles(player):
    """The screen of gifts is opened and closed again."""
    if player.ask('get GiftButton')['result'].get('screen'):
        player.press('GiftButton')
        player.do('step 30', 'back')


def ad(player):
    """At once, instead of a second after an arrow."""
    if player.ask('call Interstitials InterstitialAdsBehaviour ShowFakeInterstitial')['result']:
        player.do('call Interstitials InterstitialAdsBehaviour ShowInterstitialAd', 'step 30', 'back')


def arrow(player):
    """A second finger taps the first arrow in view."""
    for thing in player.do('touchables'):
        if '/Arrow' in thing['path'] and thing['at'] and player.do(f'get {thing["path"]}')['screen']:
            x, y = thing['at']
            return player.do(f'touch 1 down world {x} {y}', 'step 4', f'touch 1 up world {x} {y}')


NEW_START = 'a new start'
INTERRUPTIONS = {
    'the rating window': lambda player: player.do('call GameManager ZDReview Show'),
    'the gift of the day': lambda player: player.ask('call DailyReward/Panel DayRewardPanel BeginDailyGift'),
    'the end of a lock': lambda player: player.ask('call KitTag ObjectUniqueTag SetIsUnlocked false'),
    'an ad': ad,
    'gift bubbles': bubbles,
    'a pause': lambda player: player.do('pause', 'resume', 'settle'),
    'an arrow': arrow,
}
MACHINES = ['washer', 'oven', 'dragon oven', 'bread oven', 'hat', 'wig', 'toy']  # the loom has its yarn, and waits for its lever
MAY_END_IT = ['gift bubbles', 'a pause', 'an arrow']


def play(*how):
    """In a folder of its own, which takes 60 megabytes."""
    with tempfile.TemporaryDirectory(prefix='undisturbed-', ignore_cleanup_errors=True) as folder:
        return play_in(folder, *how)


def play_in(folder, name, moment=1.0, disturb=None, may_end=False, wanted=None):
    scene, room, prepare, begin, frames, questions = PLAYS[name]

    def start():
        return story.Player(folder, '--skip-splash', '--scene', *scene.split(), screen=[960, 540], safeArea=[0, 0, 960, 540], ads=ADS)

    player = start()

    def asked():
        answers = [player.ask(question) for question in questions]
        found = [gist(answer['result']) if answer['ok'] else answer['error'] for answer in answers]
        return sorted(found) if name == 'joust' else found     # who wins is drawn by lot

    player.do('settle', 'step 200', 'seed 1', f'room {room}', 'step 30', *prepare)
    idle = disturb or asked()
    player.do(*begin)
    before = int(frames * moment)
    player.do(f'step {before}')
    if disturb == NEW_START:
        player.do('pause')
        player.quit()
        player = start()
        player.do('settle', f'room {room}', f'step {before}')
    elif disturb:
        disturb(player)
    player.do(f'step {frames - before + 1}')
    found = asked()
    if may_end and found != wanted:
        player.do(f'room {room}', 'step 90', *begin, f'step {frames}')
        found = asked()
    player.quit()
    if found == idle:
        raise Failed(f'nothing has begun: {found}')
    return found


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument('game', type=os.path.abspath)
    parser.add_argument('plays', nargs='*', metavar='play', help=', '.join(PLAYS))
    parser.add_argument('--every', type=int, default=1, help='only each so many of the interruptions')
    parser.add_argument('--pictures')
    parser.parse_args(namespace=story.WANTED)
    wishes, troubles, count = story.WANTED, [], 0
    for name in wishes.plays or PLAYS:
        try:
            alone = play(name)
        except Failed as failure:
            troubles.append(f'{name}, alone: {failure}')
            print(troubles[-1], flush=True)
            continue
        for what, disturb in [*INTERRUPTIONS.items(), *[(NEW_START, NEW_START)] * (name in MACHINES)]:
            for moment in (0.1, 0.5, 0.9):
                count += 1
                if count % wishes.every:
                    continue
                try:
                    found = play(name, moment, disturb, what in MAY_END_IT, alone)
                except Failed as failure:
                    found = str(failure)
                if found != alone:
                    troubles.append(f'{name}, met by {what} after {moment:.0%}: {str(found)[:200]}, not {str(alone)[:200]}')
                    print(troubles[-1], flush=True)
    for process in story.RUNNING:
        process.kill()
        process.wait()
    sys.exit(bool(troubles))


if __name__ == '__main__':
    main()
