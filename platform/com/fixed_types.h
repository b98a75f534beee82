#pragma once

#include <cstdint>

// Signals and slots of different libraries are connected by the text of their signatures, so these
// names must be written out in every such declaration: "process(const Q_UINT8*,int,Q_UINT32)".
using BYTE = std::uint8_t;
using Q_UINT8 = std::uint8_t;
using Q_UINT16 = std::uint16_t;
using Q_UINT32 = std::uint32_t;

// The interfaces between the libraries were made where "long" has 32 bits. On Linux it has 64.
using LONG = std::int32_t;
using ULONG = std::uint32_t;
using DWORD = std::uint32_t;

// Results: negative means failure.
using HRESULT = std::int32_t;
inline constexpr HRESULT S_OK = 0;
inline constexpr HRESULT S_FALSE = 1;
inline constexpr HRESULT E_NOTIMPL = static_cast<HRESULT>(0x80004001);
inline constexpr HRESULT E_NOINTERFACE = static_cast<HRESULT>(0x80004002);
inline constexpr HRESULT E_POINTER = static_cast<HRESULT>(0x80004003);
inline constexpr HRESULT E_ABORT = static_cast<HRESULT>(0x80004004);
inline constexpr HRESULT E_FAIL = static_cast<HRESULT>(0x80004005);
inline constexpr HRESULT E_UNEXPECTED = static_cast<HRESULT>(0x8000FFFF);
inline constexpr HRESULT E_OUTOFMEMORY = static_cast<HRESULT>(0x8007000E);
inline constexpr HRESULT E_INVALIDARG = static_cast<HRESULT>(0x80070057);
