#pragma once

#include "widgets/value_fields/CPopupDial.h"

// A knob of a form. The form chooses its picture: cukv_knb_l_... for 31 pixels, cukv_knb_s_... for 23.
class KV_API Knob : public CPopupDial {
public:
    explicit Knob(QWidget* parent);
};
