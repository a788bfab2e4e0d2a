#pragma once

namespace engine {

/// What scenes and components do in their places of a frame, and what the program tells them between frames.
/// FrameLoop.cpp and the app's own state call these; nobody else does.
namespace Steps {
void Start();         // waiting first steps, with those that they bring about
void Update();        // grouped by class, the game manager's first
void DestroyDue();    // behind the named timers: what `DestroyAfter` asked for is marked
void LateUpdate();    // like Update
void Destroy();       // what was marked really goes, and memory is freed
void SwitchScenes();  // right behind that: unloading and loads that are ready, in the order asked
bool IsLoading();     // a scene is on its way and not held back

void Pause(bool paused);  // to all active components, in wake order
void Focus(bool focused);
void DestroyEverything();  // quitting: all scenes and lasting objects, with their callbacks
}

}
