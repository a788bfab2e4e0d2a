#include <cmath>
#include <stdexcept>
#include "app/driver/Commands.h"
#include "app/driver/Described.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/device/App.h"
#include "engine/device/Fingers.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoad.h"
#include "engine/scene/Scenes.h"

using namespace engine;

static int WholeNumber(Words& words, const char* what) {
    float number = words.NextNumber(what);
    if (number != std::floor(number) || std::abs(number) > 1e7f) throw std::invalid_argument(std::string("no whole number: ") + what);
    return static_cast<int>(number);
}

JsonValue Commands::Step(Words& words) {
    int frames = WholeNumber(words, "the number of frames");
    if (frames < 0) throw std::invalid_argument("time does not run backwards");
    FrameLoop::Step(frames);
    return {Clock::Frame()};
}

JsonValue Commands::Settle(Words&) { return {static_cast<int64_t>(FrameLoop::Settle(600))}; }

JsonValue Commands::Touch(Words& words) {
    FingerEvent event{};
    event.id = WholeNumber(words, "the finger's number");
    std::string action = words.Next("down, move or up");
    if (action == "down") event.action = FingerAction::Down;
    else if (action == "move") event.action = FingerAction::Move;
    else if (action == "up") event.action = FingerAction::Up;
    else throw std::invalid_argument("a finger goes down, moves or goes up, not " + action);
    std::string x = words.Next("x");
    event.inWorld = x == "world";
    event.position.x = event.inWorld ? words.NextNumber("x") : Words(x).NextNumber("x");
    event.position.y = words.NextNumber("y");
    if (!Fingers::Feed(event)) throw std::invalid_argument("this finger is not down");
    return {};
}

JsonValue Commands::Pause(Words&) { return App::Show(false, false), JsonValue(); }

JsonValue Commands::Resume(Words&) { return App::Show(true, true), JsonValue(); }

JsonValue Commands::Back(Words&) { return App::PressBack(), JsonValue(); }

JsonValue Commands::Quit(Words&) {
    App::Show(false, false);                   // as when the window is closed
    App::Quit();
    return {};
}

JsonValue Commands::Seed(Words& words) { return SeedChance(static_cast<uint32_t>(WholeNumber(words, "the seed"))), JsonValue(); }

JsonValue Commands::Scene(Words& words) {
    if (!words.IsEmpty()) {
        std::string name = words.Next("the scene");
        Ref<SceneLoad> load = Scenes::Load(name);
        if (!load) throw std::invalid_argument("there is no scene " + name);
        for (int frames = 0; load && !load->IsDone(); ++frames) {
            if (frames == 600) throw std::runtime_error("the scene does not come");
            FrameLoop::Step(1);
        }
        FrameLoop::Step(1);                    // its first steps
    }
    return {JsonValue::Map{{"scene", {Scenes::Active().Name()}}}};
}
