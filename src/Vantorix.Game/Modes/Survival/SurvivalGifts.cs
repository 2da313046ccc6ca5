namespace Vantorix.Game;

/// <summary>
/// Manages the gifts of a survival race: three for each wave, of which the player can take one. Ships, skins, drones,
/// wings and cards are only lent, and returned when the scene ends.
/// </summary>
public sealed class SurvivalGifts : Component
{
    const float GiftHeight = 3.1f;
    const float DamagePerCardLevel = 0.05f;
    const int GoldPerCoin = 5;

    /// <summary>Horizontal positions of the gifts, used in random order.</summary>
    static readonly float[] GiftPositions = [-2.3f, 0, 2.3f];

    static SurvivalGifts? instance;

    /// <summary>Null outside a survival battle.</summary>
    public static SurvivalGifts? Current => instance.Exists() ? instance : null;

    /// <summary>Gifts of the current wave.</summary>
    public List<SurvivalGiftPickup> OfferedPickups { get; } = [];

    public List<SurvivalGift> TakenGifts { get; } = [];

    // Gold and crystals that the player keeps.
    public int Gold { get; private set; }
    public int Crystals { get; private set; }

    /// <summary>Type of the evolve stone that was found; 0 for none.</summary>
    public int EvolveStoneNumber { get; private set; }

    // 0 if the player does not have the card.
    public int SlowBulletCardLevel { get; private set; }
    public int SlowEnemyCardLevel { get; private set; }

    SurvivalGiftLottery giftLottery = null!;

    protected override void Wake()
    {
        instance = this;
        giftLottery = new(
            SurvivalMode.IsMasterLeague,
            SurvivalPricing.WinsToday,
            SurvivalGiftLottery.CalculateTodaysHandicap()
        );
    }

    protected override void OnDestroy() => RestorePlayerLooks();

    /// <summary>Restores the skins, wings and evolve levels of the player's save file.</summary>
    public static void RestorePlayerLooks()
    {
        EquippedLooks.EquipForBattle(false);
        PlayerHangar.LoadEvolveStages();
    }

    /// <summary>Resets all ships to their basic look and evolve level.</summary>
    public static void ResetLooks()
    {
        ResetSkins();
        ResetEvolveStages();
    }

    /// <summary>Resets the evolve levels, except in squad races, where players use their own.</summary>
    static void ResetEvolveStages()
    {
        if (SurvivalRace.Current is not { IsSquad: true })
            BattleEquipment.EvolveStages.Clear();
    }

    public static void ResetSkins()
    {
        const int LastShip = 13;
        for (int ship = 1; ship <= LastShip; ship++)
            BattleSkins.GetSkinRef(ship) = 0;
    }

    /// <summary>Shows the gifts of a wave, before its enemies arrive.</summary>
    public void OfferGifts(int wave)
    {
        RemoveOfferedGifts();
        SurvivalGift[] gifts = giftLottery.PickGifts(wave);
        float[] places = [.. GiftPositions.OrderBy(static _ => GameRandom.Fraction)];
        for (int i = 0; i < gifts.Length; i++)
            Pools
                .Spawn<SurvivalGiftRoulette>("Battle/SurvivalRandomItem", new(places[i], GiftHeight))
                .FlickerThenReveal(gifts[i]);
    }

    /// <summary>Removes all gifts on offer, also when the player is out of the race.</summary>
    public void RemoveOfferedGifts()
    {
        foreach (SurvivalGiftPickup gift in OfferedPickups.ToArray())
            gift.Despawn();
        OfferedPickups.Clear();
    }

    public void TakeGift(SurvivalGift gift)
    {
        TakenGifts.Add(gift);
        RemoveOfferedGifts();
        ApplyGift(gift);
        PowerDisplay.Refresh();
    }

    void ApplyGift(SurvivalGift gift)
    {
        PlayerController ship = PlayerController.Instance;
        switch (gift.Type)
        {
            case SurvivalGiftType.Power:
                ship.Power.Raise(1);
                break;
            case SurvivalGiftType.SuperWing:
                BattleEquipment.Wing = gift.NumberOrAmount;
                ship.SuperMode.ApplyWingBonuses();
                PlayerController.Instance.SuperMode.Start(0);
                break;
            case SurvivalGiftType.Ship or SurvivalGiftType.ShipWithoutSkin or SurvivalGiftType.Skin:
                SwitchShip(gift.NumberOrAmount, gift.Skin);
                giftLottery.SkipMasterShipsTo(gift.NumberOrAmount);
                ship.Power.Raise(1);
                break;
            case SurvivalGiftType.Drone or SurvivalGiftType.DroneWithSkin:
                DroneController.SetSkin(gift.NumberOrAmount, gift.Type == SurvivalGiftType.DroneWithSkin ? 1 : 0);
                DronePickup.AddDroneBesideShip(gift.NumberOrAmount);
                ship.Power.Raise(1);
                break;
            case SurvivalGiftType.Bomb:
                BombAndShield.Instance.DetonateBomb(false);
                break;
            case SurvivalGiftType.Shield:
                BombAndShield.Instance.ActivateShield();
                break;
            case SurvivalGiftType.Trap:
                SurvivalRace.Current?.SendTrap(gift.NumberOrAmount);
                break;
            case SurvivalGiftType.LittleGold or SurvivalGiftType.Gold:
                Gold += gift.NumberOrAmount;
                break;
            case SurvivalGiftType.Crystal:
                Crystals += gift.NumberOrAmount;
                break;
            case SurvivalGiftType.Evolve:
                // The ship may already have a higher level.
                int currentLevel = BattleEquipment.EvolveStages[ship.CurrentShip];
                ResetEvolveStages();
                BattleEquipment.EvolveStages[ship.CurrentShip] = Math.Max(currentLevel, gift.NumberOrAmount);
                PlayerShip.Instance.Evolution.Start(true);
                break;
            case SurvivalGiftType.Card:
                ApplyCard(gift.Card!);
                break;
            case SurvivalGiftType.EvolveStone:
                EvolveStoneNumber = gift.NumberOrAmount;
                giftLottery.HasStone = true;
                break;
        }
    }

    /// <summary>Adds the gold for a coin that an enemy has dropped.</summary>
    public void AddGoldForCoin() => Gold += GoldPerCoin;

    static void SwitchShip(int ship, int skin)
    {
        ResetLooks();
        BattleSkins.GetSkinRef(ship) = skin;
        PlayerController.Instance.SetShipAndLimitPower(ship);
        PlayerShip.Instance.ChangeShip(ship);
    }

    void ApplyCard(SurvivalCard card)
    {
        int level = (int)card.Level;
        switch (card.Type)
        {
            case SurvivalCardType.PowerCard:
                PlayerController.Instance.Power.Raise(level);
                break;
            case SurvivalCardType.DamageCard:
                BattleManager.Instance.Stats.DamageBonus.AddBonus(
                    nameof(SurvivalCardType.DamageCard),
                    DamagePerCardLevel * level,
                    replace: true
                );
                break;
            case SurvivalCardType.SlowBulletCard:
                SlowBulletCardLevel = level;
                break;
            case SurvivalCardType.SlowEnemyCard:
                SlowEnemyCardLevel = level;
                break;
        }
    }
}
