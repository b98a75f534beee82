#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "com/api.h"
#include "content_service/content_types.h"

namespace ContSrv {

// Lists the computers of the local network and their shared folders. It remembers in memory how the user logged in.
class KV_API NetBrowser {
public:
    struct Login {
        std::string user;
        std::string password;
    };

    virtual ~NetBrowser() = default;

    virtual _ContSrvResult listHosts(std::vector<std::string>& hosts) = 0;
    virtual _ContSrvResult resolveHost(const std::string& host, std::string& name) = 0;
    virtual _ContSrvResult listShares(std::vector<std::string>& shares, const char* host, const char* user,
                                      const char* password) = 0;

    // Adds a host. If it is in the table already, it keeps its login; if the table is full, nothing is added.
    void addHost(const std::string& host, const std::string& user, const std::string& password);
    // Null for a host that is not in the table.
    const Login* findHost(const std::string& host) const;
    void removeHost(const std::string& host);

    // Returns the hosts of the network, and then those of the table.
    _ContSrvResult getHostList(std::vector<std::string>& hosts);
    // Without a user or password, it uses the remembered login, and forgets it if it fails.
    _ContSrvResult getShareList(const char* host, const char* user, const char* password,
                                std::vector<std::string>& shares);
    std::size_t totalTextLength() const;

private:
    std::map<std::string, Login> m_hosts;
};

// Whether a name can stand in an argument of the system programs that mount and list shares. There, a comma would begin
// another option, and a slash or backslash would name another target.
inline bool isHostOrShare(std::string_view name)
{
    return !name.empty() && name.find_first_of(",/\\") == std::string_view::npos;
}

inline bool isUser(std::string_view name)
{
    return name.find(',') == std::string_view::npos;
}

} // namespace ContSrv
