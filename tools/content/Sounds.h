#pragma once
#include <string>
#include <vector>

/// Makes the sounds that `FOLDER/recipes.json` names, as Ogg Vorbis files. What has not changed since
/// the last time is left alone. Mistakes are collected, one line each.
///
/// A recipe is a list of sources that are mixed. Each is one of
///   {"sample": "perc_snap"}                     a recording of the sample collection
///   {"synth": "0.2 sine 300:900"}               a tone, as sox makes it
///   {"notes": "c e g", "program": 13}           notes in ABC, played by an instrument (drums: program -1)
///   {"score": "garden.abc", "loop": 38.4}       a tune of that many seconds, written twice: the second time
///                                               starts with the echo of the first, so that it loops without a gap
/// and may have "effects", as sox names them.
void MakeSounds(const std::string& folder, const std::string& out, std::vector<std::string>& mistakes);
