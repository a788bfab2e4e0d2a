#pragma once

struct Options;

/// Looks for what would get lost in saves. Both say each mistake on standard error and answer how many there are.
namespace FormatCheck {
int Fields();                         // part of --check
int Compare(const Options& options);  // --format
}
