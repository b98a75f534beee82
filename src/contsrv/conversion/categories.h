#pragma once

namespace ContSrv {

struct Category {
    unsigned char main;
    unsigned char sub;
};

// This device's categories for those of the previous series.
Category voiceCategory(unsigned char main, unsigned char sub);
Category performanceCategory(unsigned char number);

} // namespace ContSrv
