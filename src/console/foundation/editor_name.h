#pragma once

inline constexpr char editorName[] = "CORDA-UNIT KV Editor"; // as the user reads it
