#pragma once

#include <string>

#include "com/api.h"

namespace ContSrv {

// The path of a network share in the folder where shares are mounted: "/user@host/share". Characters that would change
// the meaning of the path are written as %XX. It never contains a password.
struct KV_API Netpath {
    static std::string generate(const std::string& user, const std::string& host, const std::string& share);
    // Splits a path that ends with such a share's path. "root" gets the text before it. False: any other path.
    static bool parse(const std::string& path, std::string& root, std::string& user, std::string& host,
                      std::string& share);
};

} // namespace ContSrv
