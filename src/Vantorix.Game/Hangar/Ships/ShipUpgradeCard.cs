/*
 * Shows the current level, effect and next price of one ship's power or limit, and buys that level
 * on a click. Show stores the ship, and the later click works on that stored number, while levels
 * and prices are looked up anew each time. A click either passes on to the details panel, when a
 * promotion has to come first, or pays, saves the new level, counts it for achievements and
 * quests, and lets the hangar finish the upgrade.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// A button that upgrades the ship on display: its power, which scales every bullet in battle, or its limit, up to
/// which pickups can strengthen the weapon.
/// </summary>
public sealed class ShipUpgradeCard : Component
{
    public int Ship = 1;

    /// <summary>Whether this button upgrades the limit instead of the power.</summary>
    public bool IsForLimit;

    public LevelUpCard LevelCard = null!;
    public Text NeededStonesText = null!;
    public Image StoneImage = null!;
    public GameObject StonePrice = null!;
    public GameObject PromotionMark = null!;

    int Level => IsForLimit ? Ships.GetLimitLevel(Ship) : Ships.GetPowerLevel(Ship);

    int MaxLevel => IsForLimit ? GameNumbers.MaxShipLimitLevel : Ships.GetMaxPowerLevel(Ship);

    /// <summary>
    /// True when power has reached a cap that is still below the overall maximum, so only a
    /// promotion can raise it. Limit cards never need one.
    /// </summary>
    bool NeedsPromotion => !IsForLimit && Level >= MaxLevel && MaxLevel < GameNumbers.MaxShipPowerLevel;

    protected override void Start() => LevelCard.Button.Clicked.SetOnlyListener(ClickUpgrade);

    public void Show(int ship)
    {
        Ship = ship;
        // At the cap before promotion, GetNextPrice returns null, so the promotion price has to
        // take its place. Null remains only when no further level exists.
        Price? nextPrice = NeedsPromotion
            ? ShipPrices.GetPromotionPrice(ship)
            : ShipUpgrades.GetNextPrice(ship, IsForLimit);
        LevelCard.Show(Level, MaxLevel, DescribeEffect(Level), nextPrice);
        PromotionMark.SetActive(NeedsPromotion);
        // A missing price becomes the default one, whose zero stones hide the stone display.
        ShowStones(nextPrice ?? default);
    }

    string DescribeEffect(int level) =>
        IsForLimit
            ? Localize("hangar_weapon_level", GameNumbers.BaseWeaponPowerCap + level)
            : Localize("hangar_damage", FormatDamageBonus(level));

    /// <summary>Returns the damage bonus as text. Only the first 30 levels add to it.</summary>
    string FormatDamageBonus(int level)
    {
        // Levels beyond the bonus cap leave the percentage unchanged, although they can still be
        // bought.
        int levelsWithBonus = Math.Min(level, ShotDamage.MaxUpgrades);
        float percent = MathF.Round(100 * ShotDamage.BonusPerUpgrade[Ship] * levelsWithBonus);
        return percent.ToString("+0;-0;+0", CultureInfo.InvariantCulture) + "%";
    }

    void ShowStones(Price price)
    {
        StonePrice.SetActive(price.Stones > 0);
        if (price.Stones == 0)
            return;
        NeededStonesText.Value = $"{FormatNumber(StoneStock.GetCount(price.StoneKind))}/{price.Stones}";
        NeededStonesText.Color = Purchase.HasStones(price) ? Color.White : PriceTag.UnaffordableColor;
        StoneImage.Sprite = Sprite.Load($"icons/stone-{price.StoneKind:00}");
    }

    /// <summary>Does nothing while the last upgrade effect is playing.</summary>
    public void ClickUpgrade()
    {
        if (HangarScreen.Instance is not { } hangar || hangar.IsPlayingUpgrade)
            return;
        SoundManager.PlayClick();
        if (NeedsPromotion)
            hangar.DetailsPanel.ClickPromotion();
        else
            PayAndUpgrade();
    }

    public void PayAndUpgrade()
    {
        // The price is looked up again here, so a card at its maximum level ends before any
        // payment.
        if (ShipUpgrades.GetNextPrice(Ship, IsForLimit) is not { } price)
            return;
        // Payment comes before saving: if it yields no token, the level stays as it was.
        if (Purchase.TryPay(price, PaymentPurpose.ShipUpgrade) is not { } bindingToken)
            return;
        if (IsForLimit)
            SaveNextLimitLevel(bindingToken);
        else
            SaveNextPowerLevel(bindingToken);
        AchievementManager.ShipUpgrades++;
        AchievementManager.Save();
        MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.UpgradeShip, 1);
        // Level is read after the save, so it is compared as the new level: reaching 30 gives
        // false, reaching 31 gives true.
        bool bringsTechCore = !IsForLimit && Level > GameNumbers.MaxShipPowerLevelBeforePromotion;
        HangarScreen.Instance?.CompleteUpgrade(bringsTechCore);
    }

    void SaveNextPowerLevel(string bindingToken)
    {
        // Integer division rounds down, so power 7 is stored as 3 under the old key.
        int power = Level + 1;
        // Older versions of the game had half as many power levels.
        ProtectedData.Set(SaveKeys.OldShipPowerLevel + Ship, power / 2);
        ProtectedData.Set(SaveKeys.ShipPowerLevel + Ship, power);
        AnalyticsManager.Instance.ReportShipPowerUpgrade(Ship, power);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogShipPowerUpgrade(Ship, power, bindingToken);
    }

    void SaveNextLimitLevel(string bindingToken)
    {
        int limit = Level + 1;
        ProtectedData.Set(SaveKeys.OldShipLimitLevel + Ship, limit);
        ProtectedData.Set(SaveKeys.ShipLimitLevel + Ship, limit);
        AnalyticsManager.Instance.ReportShipLimitUpgrade(Ship, limit);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogShipLimitUpgrade(Ship, limit, bindingToken);
        ProgressSync.RequestSave(isUrgent: true, SaveUploadReason.UpgradeLimit);
    }
}
