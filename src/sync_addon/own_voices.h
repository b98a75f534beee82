#pragma once

#include "console/sync/sync_managers.h"

// As people read it; empty where there is nothing.
inline QString nameOf(CSyncManager::OwnVoices own)
{
    using enum CSyncManager::OwnVoices;
    return own == Voices ? "voices" : own == OnlyFavorites ? "favorites" : "";
}
