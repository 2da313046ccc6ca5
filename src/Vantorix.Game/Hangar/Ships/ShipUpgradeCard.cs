using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// A button that upgrades the ship on display: its power, which scales every bullet in battle, or its limit, up to
/// which pickups can strengthen the weapon.
/// </summary>
public partial class ShipUpgradeCard : Component
{
    public int Ship = 1;

    /// <summary>Whether this button upgrades the limit instead of the power.</summary>
    public bool IsForLimit;

    public LevelUpCard LevelCard = null!;
    public Text NeededStonesText = null!;
    public Image StoneImage = null!;
    public GameObject StonePrice = null!;
    public GameObject PromotionMark = null!;

    /// <summary>Returns the save key that stores whether the ship is owned.</summary>
    public static string GetOwnedKey(int ship) => "SpaceShipDC" + ship;

    int Level => IsForLimit ? Ships.GetLimitLevel(Ship) : Ships.GetPowerLevel(Ship);

    int MaxLevel => IsForLimit ? GameNumbers.MaxShipLimitLevel : Ships.GetMaxPowerLevel(Ship);

    bool NeedsPromotion => !IsForLimit && Level >= MaxLevel && MaxLevel < GameNumbers.MaxShipPowerLevel;

    /// <summary>
    /// Returns the price of the next limit level or the next power level, or null if that is at its maximum.
    /// </summary>
    static Price? GetNextPrice(int ship, bool isForLimit)
    {
        if (isForLimit)
        {
            int limit = Ships.GetLimitLevel(ship);
            return limit < GameNumbers.MaxShipLimitLevel ? ShipPrices.GetNextLimitLevelPrice(ship, limit) : null;
        }
        int power = Ships.GetPowerLevel(ship);
        return power < Ships.GetMaxPowerLevel(ship) ? ShipPrices.GetNextPowerLevelPrice(ship, power) : null;
    }

    /// <summary>Returns the prices of the next power level and the next limit level, as far as they exist.</summary>
    public static IEnumerable<Price> GetNextPrices(int ship) =>
        new[] { GetNextPrice(ship, isForLimit: false), GetNextPrice(ship, isForLimit: true) }.OfType<Price>();

    /// <summary>
    /// Returns the gold for the cheapest next level that the player can afford, or null. Levels that cost more than
    /// gold do not count.
    /// </summary>
    public static int? FindCheapestGoldUpgrade(int ship) =>
        GetNextPrices(ship)
            .Where(static price => price is { Gold: > 0, Crystals: 0, Pieces: 0, Stones: 0 })
            .Where(Purchase.CanAfford)
            .Min(static price => (int?)price.Gold);

    /// <summary>Whether the red dot announces an upgrade of the ship.</summary>
    public static bool CanUpgrade(int ship) =>
        CanUpgrade(ship, isForLimit: false) || CanUpgrade(ship, isForLimit: true);

    public static bool CanUpgrade(int ship, bool isForLimit) =>
        Ships.IsOwned(ship) && GetNextPrice(ship, isForLimit) is { } price && SavingsGoal.CanPayWithoutSavings(price);

    /// <summary>
    /// Returns how many power levels the player can pay in a row, plus 1 if the next limit level is affordable.
    /// Borrowed ships count as 0.
    /// </summary>
    public static int CountAffordableUpgrades(int ship)
    {
        if (!Ships.IsOwned(ship))
            return 0;
        int count = CanUpgrade(ship, isForLimit: true) ? 1 : 0;
        Price total = default;
        for (int power = Ships.GetPowerLevel(ship); power < Ships.GetMaxPowerLevel(ship); power++)
        {
            total += ShipPrices.GetNextPowerLevelPrice(ship, power);
            if (!SavingsGoal.CanPayWithoutSavings(total))
                break;
            count++;
        }
        return count;
    }

    protected override void Start() => LevelCard.Button.Clicked.SetOnlyListener(ClickUpgrade);

    public void Show(int ship)
    {
        Ship = ship;
        Price? nextPrice = NeedsPromotion ? ShipPrices.GetPromotionPrice(ship) : GetNextPrice(ship, IsForLimit);
        LevelCard.Show(Level, MaxLevel, DescribeEffect(Level), nextPrice);
        PromotionMark.SetActive(NeedsPromotion);
        ShowStones(nextPrice ?? default);
    }

    string DescribeEffect(int level) =>
        IsForLimit
            ? Localize("hangar_weapon_level", GameNumbers.BaseWeaponPowerCap + level)
            : Localize("hangar_damage", FormatDamageBonus(level));

    /// <summary>Returns the damage bonus as text. Only the first 30 levels add to it.</summary>
    string FormatDamageBonus(int level)
    {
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
        if (GetNextPrice(Ship, IsForLimit) is not { } price)
            return;
        if (Purchase.TryPay(price, PaymentPurpose.ShipUpgrade) is not { } bindingToken)
            return;
        if (IsForLimit)
            SaveNextLimitLevel(bindingToken);
        else
            SaveNextPowerLevel(bindingToken);
        AchievementManager.ShipUpgrades++;
        AchievementManager.Save();
        MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.UpgradeShip, 1);
        bool bringsTechCore = !IsForLimit && Level > GameNumbers.MaxShipPowerLevelBeforePromotion;
        HangarScreen.Instance?.CompleteUpgrade(bringsTechCore);
    }

    void SaveNextPowerLevel(string bindingToken)
    {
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
