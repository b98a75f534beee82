#pragma once

namespace ContSrv {

struct Category {
    unsigned char main;
    unsigned char sub;
};

// Return this device's category for one of the previous series.
Category voiceCategory(unsigned char main, unsigned char sub);
Category performanceCategory(unsigned char number);

} // namespace ContSrv
