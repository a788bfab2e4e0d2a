#pragma once
#include "app/driver/Words.h"

/// What the driver understands, a function for each command. An exception is a refusal.
namespace Commands {
    using engine::JsonValue;

    JsonValue Step(Words& words);
    JsonValue Settle(Words& words);
    JsonValue Touch(Words& words);
    JsonValue Pause(Words& words);
    JsonValue Resume(Words& words);
    JsonValue Back(Words& words);
    JsonValue Quit(Words& words);
    JsonValue Seed(Words& words);
    JsonValue Scene(Words& words);
    JsonValue Room(Words& words);

    JsonValue Find(Words& words);
    JsonValue Get(Words& words);
    JsonValue Set(Words& words);
    JsonValue Call(Words& words);

    JsonValue Log(Words& words);
    JsonValue Listen(Words& words);
    JsonValue Events(Words& words);
    JsonValue Sounds(Words& words);
    JsonValue Stats(Words& words);
    JsonValue Screenshot(Words& words);
    JsonValue Compare(Words& words);

    void HearLog();                            // from now on
}
