#pragma once
#include <string>

class Orchestra;

/// Mixes the sound of a recipe into an Ogg Vorbis file.
///
/// A recipe is a list of sources that are mixed. Each is one of
///   {"sample": "perc_snap"}                     a recording of the sample collection
///   {"synth": "0.2 sine 300:900"}               a tone, as sox makes it
///   {"notes": "c e g", "program": 13}           notes in ABC, played by an instrument (drums: program -1)
///   {"score": "garden.abc", "loop": 38.4}       a tune of that many seconds, written twice: the second time
///                                               starts with the echo of the first, so that it loops without a gap
/// and may have "effects", as sox names them. The mix is brought to a peak of -3 dB, or to the "peak" of its first
/// source: steady noises and loops need less to seem as loud as a click.
/// Here a "score" holds the notes themselves, no longer the name of their file.
void MakeSound(const std::string& recipeText, Orchestra& orchestra, const std::string& file);
