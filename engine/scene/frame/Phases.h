#pragma once

namespace engine {

/// What the other folders do in their place of a frame. Only FrameLoop.cpp calls these, in this order;
/// each folder defines its own in a file `Phases.cpp`.
namespace Phases {
void TakeInput();         // device: one event of each finger, one press of the back key
void Simulate();          // physics: one step, then the contact reports
void RouteTouches();      // ui: before the game manager's per-frame step
void Animate();           // animation: tweens, animators with their clip events
void AdvanceFilms();      // film: the next pictures
void AdvanceSounds();     // audio: positions of sounds
bool Transfer();          // device: web requests; true while one is pending
void LayOut();            // ui: layout groups, after the late steps
void PlaceSounds();       // audio: gains and panning, handed to the loudspeaker
void Draw(bool picture);  // render: particles, draw order, camera effects; the cameras when a picture is due
}

}
