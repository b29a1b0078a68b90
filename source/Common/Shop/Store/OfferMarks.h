#pragma once
// Counters of the wallet that are above 0 once a one-time offer has been bought.
namespace OfferMark
{
inline constexpr char TravelDeal[] = "TravelDeal";
inline constexpr char SpecialBundle[] = "SpecialBundle";
}  // namespace OfferMark
