#pragma once

#include <string>

#include "com/api.h"

namespace ContSrv {

// The path of a network share below the folder where shares are mounted: "/user@host/share". Characters that
// would change what the path means are written as %XX. It never holds a password.
struct KV_API Netpath {
    static std::string generate(const std::string& user, const std::string& host, const std::string& share);
    // Splits a path that ends with a generated one; root is what stands before it. False for any other path.
    static bool parse(const std::string& path, std::string& root, std::string& user, std::string& host,
                      std::string& share);
};

} // namespace ContSrv
