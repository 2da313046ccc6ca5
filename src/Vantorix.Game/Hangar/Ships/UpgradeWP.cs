using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// A button that upgrades the ship on display: its power, which scales every bullet in battle, or its limit, up to
/// which pickups can strengthen the weapon.
/// </summary>
public partial class UpgradeWP : Component
{
    /// <summary>The ship, from 1.</summary>
    public int typeSpaceship = 1;

    /// <summary>Whether this button upgrades the limit instead of the power.</summary>
    public bool isLimit;

    public RaiseCard card = null!;
    public Text txtStone = null!;
    public Image imgStone = null!;
    public GameObject stones = null!;
    public GameObject promotion = null!;

    /// <summary>Returns the save key that stores whether the ship is owned.</summary>
    public static string GetSpaceShipPrefsNew(int typeSpaceship) => "SpaceShipDC" + typeSpaceship;

    int Level => isLimit ? Ships.Limit(typeSpaceship) : Ships.Power(typeSpaceship);

    int MaxLevel => isLimit ? GameNumbers.LIMIT_POWER : Ships.MaxPower(typeSpaceship);

    bool NeedsPromotion => !isLimit && Level >= MaxLevel && MaxLevel < GameNumbers.POWER;

    /// <summary>Returns the price of the next level, or null if there is none.</summary>
    static Price? NextPrice(int ship, bool limit)
    {
        if (limit)
            return Ships.Limit(ship) < GameNumbers.LIMIT_POWER ? ShipPrices.Limit(ship, Ships.Limit(ship)) : null;
        return Ships.Power(ship) < Ships.MaxPower(ship) ? ShipPrices.Power(ship, Ships.Power(ship)) : null;
    }

    /// <summary>
    /// Returns the gold for the cheapest next level that the player can afford, or null. Levels that cost more than
    /// gold do not count.
    /// </summary>
    public static int? GoldForUpgrade(int ship) =>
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
        for (int power = Ships.Power(ship); power < Ships.MaxPower(ship); power++)
        {
            total += ShipPrices.Power(ship, power);
            if (!SavingGoal.CanPayWithoutSavings(total))
                break;
            count++;
        }
        return count;
    }

    protected override void Start() => card.button.OnClick.Set(ClickUpgrade);

    public void Show(int ship)
    {
        typeSpaceship = ship;
        Price? next = NeedsPromotion ? ShipPrices.Promotion(ship) : NextPrice(ship, isLimit);
        card.Show(Level, MaxLevel, Effect(Level), next);
        promotion.SetActive(NeedsPromotion);
        ShowStones(next ?? default);
    }

    string Effect(int level) =>
        isLimit
            ? Localize("hangar_weapon_level", GameNumbers.START_BULLET + level)
            : Localize("hangar_damage", DamagePercent(level));

    /// <summary>Only the first 30 levels add damage in battle.</summary>
    string DamagePercent(int level) =>
        MathF
            .Round(
                100
                    * PlayerController.bull_upgrMultPer[typeSpaceship]
                    * Math.Min(level, PlayerController.MaxPowerUpgrade)
            )
            .ToString("+0;-0;+0", CultureInfo.InvariantCulture) + "%";

    void ShowStones(Price cost)
    {
        stones.SetActive(cost.Stones > 0);
        if (cost.Stones == 0)
            return;
        txtStone.Value = $"{ItemManager.GetEvolveStone(cost.StoneKind)}/{cost.Stones}";
        txtStone.Color = Purchase.HasStones(cost) ? Color.White : PriceTag.UnaffordableColor;
        imgStone.Sprite = Sprite.Load($"icons/stone-{cost.StoneKind:00}");
    }

    /// <summary>Does nothing while the last upgrade effect is playing.</summary>
    public void ClickUpgrade()
    {
        if (HangarScreen.instance is not { isUpgrade: false } hangar)
            return;
        SoundManager.PlayClick();
        if (NeedsPromotion)
            hangar.uiUpgrade.ClickPromotion();
        else
            UpgradeWeapon();
    }

    public void UpgradeWeapon()
    {
        if (
            NextPrice(typeSpaceship, isLimit) is not { } cost
            || Purchase.TryPay(cost, PaymentPurpose.Upgrade) is not { } bindingToken
        )
            return;
        if (isLimit)
            UpgradeLimitSuccess(bindingToken);
        else
            UpgradePowerSuccess(bindingToken);
        AchievementManager.timesUpgradeSpaceship++;
        AchievementManager.UpdateData();
        NewbieEventManager.CompleteQuest(NewbieQuest.Upgrade_Ship, 1);
        HangarScreen.instance?.AfterUpgrade(!isLimit && Level > GameNumbers.PROMOTION_POWER);
    }

    void UpgradePowerSuccess(string bindingToken)
    {
        int power = Level + 1;
        // The old save key stores the power in steps of two levels.
        DecodeData.Set(SaveKeys.POWER_UP_SHIP + typeSpaceship, power / 2);
        DecodeData.Set(SaveKeys.POWER_UP_SHIP2 + typeSpaceship, power);
        AnalyticsManager.Instance.UpdateShipPower(typeSpaceship, power);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnUpgradeShipPower((ShipType)typeSpaceship, power, bindingToken);
    }

    void UpgradeLimitSuccess(string bindingToken)
    {
        int limit = Level + 1;
        DecodeData.Set(SaveKeys.LIMIT_POWER + typeSpaceship, limit);
        DecodeData.Set(SaveKeys.LIMIT_POWER2 + typeSpaceship, limit);
        AnalyticsManager.Instance.UpdateShipLimit(typeSpaceship, limit);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnUpgradeShipBullet((ShipType)typeSpaceship, limit, bindingToken);
        SyncGameManager.SaveBatchData(true, true, SendSaveReason.UpgradeLimit);
    }
}
