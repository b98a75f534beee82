#pragma once

inline constexpr char editorName[] = "CORDA-UNIT KV Editor"; // as people read it
