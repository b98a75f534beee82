#pragma once

#include "contsrv/shares/net_browser.h"

namespace ContSrv {

// Reads the output of the program network_list, which stands beside this library.
class KV_API SambaBrowser : public NetBrowser {
public:
    _ContSrvResult listHosts(std::vector<std::string>& hosts) override;
    _ContSrvResult resolveHost(const std::string& host, std::string& name) override;
    _ContSrvResult listShares(std::vector<std::string>& shares, const char* host, const char* user,
                              const char* password) override;
};

} // namespace ContSrv
