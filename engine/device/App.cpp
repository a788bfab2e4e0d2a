#include "engine/device/App.h"
#include "engine/audio/Loudspeaker.h"
#include "engine/device/Fingers.h"
#include "engine/device/Keyboard.h"
#include "engine/device/Window.h"
#include "engine/scene/frame/Steps.h"

namespace engine {

static bool isQuittingApp = false, isClosingApp = false, isPausedApp = false, isFocusedApp = true;
static int waitingBackPresses = 0;
static bool backWentDown = false;

void App::Quit() { isQuittingApp = true; }

bool App::IsQuitting() { return isQuittingApp; }

void App::Close() {
    isClosingApp = true;
    Pause();
    Quit();
}

bool App::IsClosing() { return isClosingApp; }

bool App::BackWentDown() { return backWentDown; }

void App::PressBack() {
    if (Keyboard::IsOpen()) Keyboard::Close();  // on a phone it is the first thing that goes
    else ++waitingBackPresses;
}

void App::TakeBackPress() {
    backWentDown = waitingBackPresses > 0;
    if (backWentDown) --waitingBackPresses;
}

bool App::IsPaused() { return isPausedApp; }

void App::Show(bool isVisible, bool isFocused) {
    isFocused = isFocused && isVisible;
    if (isFocusedApp && !isFocused) Steps::Focus(isFocusedApp = false);
    if (isPausedApp == isVisible) {
        Steps::Pause(isPausedApp = !isVisible);
        if (isPausedApp) Fingers::CancelAll();  // they lift while nobody looks
    }
    if (!isFocusedApp && isFocused) Steps::Focus(isFocusedApp = true);
}

bool App::Listen() {
    Window::TakeEvents(false);
    if (!isPausedApp) return false;
    Loudspeaker::SetPaused(true);
    while (isPausedApp && !isQuittingApp) Window::TakeEvents(true);
    Loudspeaker::SetPaused(false);
    return true;
}

}
