#include "contsrv/station_server.h"

namespace ContSrv {

_ContSrvResult StationServer::listNetworkHosts(std::vector<std::string>&)
{
    return ContSrvResult_NothingThere;
}

_ContSrvResult StationServer::listNetworkShares(const char*, const char*, const char*, std::vector<std::string>&)
{
    return ContSrvResult_NothingThere;
}

_ContSrvResult StationServer::mountShare(const char*, const char*, const char*, const char*, const char*)
{
    return ContSrvResult_NothingThere;
}

_ContSrvResult StationServer::unmountShare(const char*)
{
    return ContSrvResult_NothingThere;
}

_ContSrvResult StationServer::checkShareMount(const char*, const char*, const char*)
{
    return ContSrvResult_NothingThere;
}

} // namespace ContSrv
