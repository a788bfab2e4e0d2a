#pragma once
#include <string>

class Orchestra;

/// As names tell it: `NAME-loop` goes on and on, and `drop-NAME` is what things sound like when they land.
enum class SoundKind { Effect, Loop, Landing };

/// Mixes the sound of a recipe into an Ogg Vorbis file.
///
/// A recipe is a list of sources that are mixed. Each is one of
///   {"sample": "perc_snap"}                     a recording of the sample collection
///   {"synth": "0.2 sine 300:900"}               a tone, as sox makes it
///   {"notes": "c e g", "program": 13}           notes in ABC, played by an instrument (drums: program -1)
///   {"score": "garden.abc"}                     a tune that goes round and round; its notes stand between |: and :|
/// and may have "effects", as sox names them.
///
/// All sounds of a kind come out equally loud; a tune is one more kind. The first source may ask for a "level" of some
/// decibels more or less: for what is heard all the time, or played at a small volume.
/// Here a "score" holds the notes themselves, no longer the name of their file.
void MakeSound(const std::string& recipeText, SoundKind kind, Orchestra& orchestra, const std::string& file);
