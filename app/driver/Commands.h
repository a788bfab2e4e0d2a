/*
 * Gives the driver's commands one common signature, so that the table in Driver.cpp can hold them
 * as function pointers. A command takes its arguments from `words` in order and must use them up,
 * because the driver refuses a line with words left over. One that writes nothing is answered with
 * null.
 */
#pragma once
#include "app/driver/Answer.h"
#include "app/driver/Words.h"
#include "engine/render/fwd.h"

/// What the driver understands, a function for each command. It writes one value; an exception is a refusal.
namespace Commands {
void Step(Words& words, Answer& answer);
void Settle(Words& words, Answer& answer);
void Touch(Words& words, Answer& answer);
void Pause(Words& words, Answer& answer);
void Resume(Words& words, Answer& answer);
void Back(Words& words, Answer& answer);
void TypeText(Words& words, Answer& answer);
void Quit(Words& words, Answer& answer);
void Seed(Words& words, Answer& answer);
void Scene(Words& words, Answer& answer);
void Room(Words& words, Answer& answer);

// From here to `Call`, the driver first steps the game until a scene is there.
void Find(Words& words, Answer& answer);
void Touchables(Words& words, Answer& answer);
void Receivers(Words& words, Answer& answer);
void Surfaces(Words& words, Answer& answer);
void Reach(Words& words, Answer& answer);
void Gap(Words& words, Answer& answer);
void Held(Words& words, Answer& answer);
void Targets(Words& words, Answer& answer);
void Get(Words& words, Answer& answer);
void Set(Words& words, Answer& answer);
void Call(Words& words, Answer& answer);

// Asking for the log, the problems or the events also empties what was noted, so the next answer
// holds only newer ones.
void Log(Words& words, Answer& answer);
void Problems(Words& words, Answer& answer);  // the warnings and errors among them
void Listen(Words& words, Answer& answer);
void Events(Words& words, Answer& answer);
void Sounds(Words& words, Answer& answer);
void Record(Words& words, Answer& answer);
void Watch(Words& words, Answer& answer);
void Pictures(Words& words, Answer& answer);
void Stats(Words& words, Answer& answer);
void Memory(Words& words, Answer& answer);
void Screenshot(Words& words, Answer& answer);
void Panorama(Words& words, Answer& answer);
void Compare(Words& words, Answer& answer);
void Redraw(Words& words, Answer& answer);
void Shape(Words& words, Answer& answer);

void HearLog();  // from now on
void WritePicture(const std::string& file, const engine::Texture& picture);
}
