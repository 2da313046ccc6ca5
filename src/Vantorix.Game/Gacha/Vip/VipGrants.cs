namespace Vantorix.Game;

/// <summary>Grants what VIP levels and one of the packs give for good: cards, a skin, and more crystals.</summary>
public static class VipGrants
{
    /// <summary>Cards that every player has from a VIP level on.</summary>
    static readonly (int MinVip, string Card)[] VipCards = [(7, SaveKeys.CardSlowBullet), (1, SaveKeys.CardShieldTime)];

    /// <summary>Returns the VIP level that grants the card, or null.</summary>
    public static int? FindLevelForCard(string card)
    {
        foreach ((int minVip, string grantedCard) in VipCards)
        {
            if (grantedCard == card)
                return minVip;
        }
        return null;
    }

    /// <summary>Grants all benefits that the player should have but does not own yet.</summary>
    internal static void GrantAll()
    {
        int vip = PlayerValues.GetProtected(SaveKeys.VipLevel);
        GrantLastLevelSkin(vip);
        foreach ((int minVip, string card) in VipCards)
        {
            if (vip >= minVip)
                RaiseCardLevel(card, 1);
        }
        GameNumbers.SetMaxCrystalsBonus(vip >= 2 ? 1 : 0);
        GrantDroneTimePackCard();
    }

    /// <summary>
    /// The skin is part of the gift for the last VIP level. Players who have claimed that gift must own it.
    /// </summary>
    static void GrantLastLevelSkin(int vip)
    {
        const string Skin = "84"; // Skin 4 of ship 8
        bool hasClaimedGift = vip >= VipGifts.LastLevel && !VipGifts.CanClaim(VipGifts.LastLevel);
        if (hasClaimedGift && PlayerValues.GetProtected(SaveKeys.ShipSkinOwned + Skin) == 0)
            Inventory.SetSkinUnlocked(Skin, 1, SkinUnlockType.CollectVip, BindingTokens.Missing);
    }

    /// <summary>Players who have bought the drone time pack own its card.</summary>
    static void GrantDroneTimePackCard()
    {
        const string HasBoughtPackKey = "PackEventeventJ12000";
        if (PlayerValues.GetPlain(HasBoughtPackKey) == 1)
            RaiseCardLevel(SaveKeys.CardDroneTime, 3);
    }

    static void RaiseCardLevel(string card, int minLevel)
    {
        if (PlayerValues.GetProtected(card) < minLevel)
            PlayerValues.SetProtected(card, minLevel);
    }
}
