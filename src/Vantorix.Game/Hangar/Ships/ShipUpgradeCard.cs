using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// A button that upgrades the ship on display: its power, which scales every bullet in battle, or its limit, up to
/// which pickups can strengthen the weapon.
/// </summary>
public partial class ShipUpgradeCard : Component
{
    /// <summary>The ship, from 1.</summary>
    public int Ship = 1;

    /// <summary>Whether this button upgrades the limit instead of the power.</summary>
    public bool IsForLimit;

    public LevelUpCard LevelCard = null!;
    public Text NeededStonesText = null!;
    public Image StoneImage = null!;
    public GameObject StonePrice = null!;
    public GameObject PromotionMark = null!;

    /// <summary>Returns the save key that stores whether the ship is owned.</summary>
    public static string OwnedKey(int typeSpaceship) => "SpaceShipDC" + typeSpaceship;

    int Level => IsForLimit ? Ships.LimitLevel(Ship) : Ships.PowerLevel(Ship);

    int MaxLevel => IsForLimit ? GameNumbers.MaxShipLimit : Ships.MaxPowerLevel(Ship);

    bool NeedsPromotion => !IsForLimit && Level >= MaxLevel && MaxLevel < GameNumbers.MaxShipPower;

    /// <summary>Returns the price of the next level, or null if there is none.</summary>
    static Price? NextPrice(int ship, bool limit)
    {
        if (limit)
            return Ships.LimitLevel(ship) < GameNumbers.MaxShipLimit
                ? ShipPrices.NextLimitLevel(ship, Ships.LimitLevel(ship))
                : null;
        return Ships.PowerLevel(ship) < Ships.MaxPowerLevel(ship)
            ? ShipPrices.NextPowerLevel(ship, Ships.PowerLevel(ship))
            : null;
    }

    /// <summary>
    /// Returns the gold for the cheapest next level that the player can afford, or null. Levels that cost more than
    /// gold do not count.
    /// </summary>
    public static int? CheapestGoldUpgrade(int ship) =>
        new[] { false, true }
            .Select(limit => NextPrice(ship, limit))
            .Where(static price =>
                price is { Gold: > 0, Crystals: 0, Pieces: 0, Stones: 0 } goldPrice && Purchase.CanAfford(goldPrice)
            )
            .Min(static price => price?.Gold);

    /// <summary>Whether the red dot announces an upgrade of the ship.</summary>
    public static bool CanUpgrade(int ship) => CanUpgrade(ship, limit: false) || CanUpgrade(ship, limit: true);

    public static bool CanUpgrade(int ship, bool limit) =>
        Ships.IsOwned(ship) && NextPrice(ship, limit) is { } price && SavingGoal.CanPayWithoutSavings(price);

    /// <summary>Returns the prices of the next power level and the next limit level.</summary>
    public static IEnumerable<Price> NextPrices(int ship) =>
        new[] { NextPrice(ship, false), NextPrice(ship, true) }.OfType<Price>();

    /// <summary>
    /// Returns how many power levels the player can pay in a row, plus 1 if the next limit level is affordable.
    /// Borrowed ships count as 0.
    /// </summary>
    public static int CountAffordableUpgrades(int ship)
    {
        if (!Ships.IsOwned(ship))
            return 0;
        int count = CanUpgrade(ship, limit: true) ? 1 : 0;
        Price total = default;
        for (int power = Ships.PowerLevel(ship); power < Ships.MaxPowerLevel(ship); power++)
        {
            total += ShipPrices.NextPowerLevel(ship, power);
            if (!SavingGoal.CanPayWithoutSavings(total))
                break;
            count++;
        }
        return count;
    }

    protected override void Start() => LevelCard.Button.OnClick.SetOnlyListener(ClickUpgrade);

    public void Show(int ship)
    {
        Ship = ship;
        Price? next = NeedsPromotion ? ShipPrices.Promotion(ship) : NextPrice(ship, IsForLimit);
        LevelCard.Show(Level, MaxLevel, DescribeEffect(Level), next);
        PromotionMark.SetActive(NeedsPromotion);
        ShowStones(next ?? default);
    }

    string DescribeEffect(int level) =>
        IsForLimit
            ? Localize("hangar_weapon_level", GameNumbers.StartWeaponPower + level)
            : Localize("hangar_damage", DamagePercent(level));

    /// <summary>Only the first 30 levels add damage in battle.</summary>
    string DamagePercent(int level) =>
        MathF
            .Round(
                100 * PlayerController.DamageBonusPerUpgrade[Ship] * Math.Min(level, PlayerController.MaxWeaponUpgrades)
            )
            .ToString("+0;-0;+0", CultureInfo.InvariantCulture) + "%";

    void ShowStones(Price cost)
    {
        StonePrice.SetActive(cost.Stones > 0);
        if (cost.Stones == 0)
            return;
        NeededStonesText.Value = $"{PlayerState.GetEvolveStones(cost.StoneKind)}/{cost.Stones}";
        NeededStonesText.Color = Purchase.HasStones(cost) ? Color.White : PriceTag.UnaffordableColor;
        StoneImage.Sprite = Sprite.Load($"icons/stone-{cost.StoneKind:00}");
    }

    /// <summary>Does nothing while the last upgrade effect is playing.</summary>
    public void ClickUpgrade()
    {
        if (HangarScreen.Instance is not { IsPlayingUpgrade: false } hangar)
            return;
        SoundManager.PlayClick();
        if (NeedsPromotion)
            hangar.DetailsPanel.ClickPromotion();
        else
            PayAndUpgrade();
    }

    public void PayAndUpgrade()
    {
        if (
            NextPrice(Ship, IsForLimit) is not { } cost
            || Purchase.TryPay(cost, PaymentPurpose.ShipUpgrade) is not { } bindingToken
        )
            return;
        if (IsForLimit)
            SaveNextLimitLevel(bindingToken);
        else
            SaveNextPowerLevel(bindingToken);
        AchievementManager.ShipUpgrades++;
        AchievementManager.Save();
        NewbieEvents.AddQuestProgress(NewbieQuest.Upgrade_Ship, 1);
        HangarScreen.Instance?.CompleteUpgrade(!IsForLimit && Level > GameNumbers.MaxShipPowerBeforePromotion);
    }

    void SaveNextPowerLevel(string bindingToken)
    {
        int power = Level + 1;
        // The old save key stores the power in steps of two levels.
        ProtectedData.Set(SaveKeys.OldShipPower + Ship, power / 2);
        ProtectedData.Set(SaveKeys.ShipPower + Ship, power);
        AnalyticsManager.Instance.ReportShipPowerUpgrade(Ship, power);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogShipPowerUpgrade((ShipNumber)Ship, power, bindingToken);
    }

    void SaveNextLimitLevel(string bindingToken)
    {
        int limit = Level + 1;
        ProtectedData.Set(SaveKeys.OldShipPowerLimit + Ship, limit);
        ProtectedData.Set(SaveKeys.ShipPowerLimit + Ship, limit);
        AnalyticsManager.Instance.ReportShipLimitUpgrade(Ship, limit);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogShipBulletUpgrade((ShipNumber)Ship, limit, bindingToken);
        ProgressSync.RequestSaveOfChanges(true, true, SaveUploadReason.UpgradeLimit);
    }
}
