/*
 * Plays the game from a script: lets time pass, moves fingers, types, pauses, and changes the
 * scene. Input is checked here and passed on to the engine, with an exception for what makes no
 * sense. Step, Settle and Scene run frames themselves; the other commands run none, so a script
 * has to step before the game can react in its frames.
 */
#include <cmath>
#include <stdexcept>
#include "app/driver/Commands.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/device/App.h"
#include "engine/device/Fingers.h"
#include "engine/device/Keyboard.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoad.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/frame/FrameLoop.h"

using namespace engine;

// The limit of ten million lies below 2^24, up to which a float holds every whole number exactly.
// Infinity fails the limit, and NaN fails the first test because it equals nothing.
static int WholeNumber(Words& words, const char* what) {
    float number = words.NextNumber(what);
    if (number != std::floor(number) || std::abs(number) > 1e7f)
        throw std::invalid_argument(std::string("no whole number: ") + what);
    return static_cast<int>(number);
}

void Commands::Step(Words& words, Answer& answer) {
    int frames = WholeNumber(words, "the number of frames");
    if (frames < 0) throw std::invalid_argument("time does not run backwards");
    FrameLoop::Step(frames);
    answer.Integer(Clock::Frame());
}

void Commands::Settle(Words&, Answer& answer) { answer.Integer(FrameLoop::Settle(600)); }

void Commands::Touch(Words& words, Answer&) {
    FingerEvent event{};
    event.id = WholeNumber(words, "the finger's number");
    std::string action = words.Next("down, move or up");
    if (action == "down") event.action = FingerAction::Down;
    else if (action == "move") event.action = FingerAction::Move;
    else if (action == "up") event.action = FingerAction::Up;
    else throw std::invalid_argument("a finger goes down, moves or goes up, not " + action);
    const Finger* finger = Fingers::Find(event.id);
    // A finger that is known can be lifted with no coordinates and goes up where it last was. In
    // all other cases x and y are required, with "world" before them if they are places in the
    // scene.
    if (event.action == FingerAction::Up && finger && words.IsEmpty()) {
        event.position = finger->position;
    } else {
        event.inWorld = words.TakeIf("world");
        event.position.x = words.NextNumber("x");
        event.position.y = words.NextNumber("y");
    }
    if (!Fingers::Feed(event)) throw std::invalid_argument("this finger is not down");
}

void Commands::Pause(Words&, Answer&) { App::Pause(); }

void Commands::Resume(Words&, Answer&) { App::Resume(); }

void Commands::Back(Words&, Answer&) { App::PressBack(); }

void Commands::TypeText(Words& words, Answer&) {
    // The text is read as JSON, so a bare 12 is a number and is refused, while "12" in quotation
    // marks is typed.
    JsonValue typed = words.RestAsJson("the text");
    if (!typed.As<std::string>()) throw std::invalid_argument("the text should stand in quotation marks");
    if (!Keyboard::IsOpen()) throw std::invalid_argument("no field has the keyboard");
    Keyboard::Type(*typed.As<std::string>());
}

void Commands::Quit(Words&, Answer&) { App::Close(); }

// A negative seed is allowed and wraps around: -1 becomes 4294967295.
void Commands::Seed(Words& words, Answer&) { SeedChance(static_cast<uint32_t>(WholeNumber(words, "the seed"))); }

void Commands::Scene(Words& words, Answer& answer) {
    if (!words.IsEmpty()) {
        std::string name = words.Next("the scene");
        Ref<SceneLoad> load = Scenes::Load(name);
        if (!load) throw std::invalid_argument("there is no scene " + name);
        // The load is looked at before the count, so one that finishes in the 600th frame still
        // passes. The reference is tested each time, as it may become empty while frames run.
        for (int frames = 0; load && !load->IsDone(); ++frames) {
            if (frames == 600) throw std::runtime_error("the scene does not come");
            FrameLoop::Step(1);
        }
        FrameLoop::Step(1);  // its first steps
    }
    answer.BeginMap();
    answer.Name("scene");
    answer.Text(Scenes::Active().Name());
    answer.EndMap();
}
