namespace Vantorix.Game;

/// <summary>
/// Manages the gifts of a survival race: three for each wave, of which the player can take one. Ships, skins, drones,
/// wings and cards are only lent, and returned when the scene ends.
/// </summary>
public sealed class SurvivalRun : Component
{
    /// <summary>Horizontal positions of the gifts, used in random order.</summary>
    static readonly float[] GiftPositions = [-2.3f, 0, 2.3f];

    const float GiftHeight = 3.1f;
    const float DamagePerCardLevel = 0.05f;
    const int GoldPerCoin = 5;

    static SurvivalRun? instance;

    /// <summary>Null outside a survival battle.</summary>
    public static SurvivalRun? Current => instance.IsAlive() ? instance : null;

    /// <summary>Gifts of the current wave.</summary>
    public List<SurvivalItemController> Offered { get; } = [];

    public List<SurvivalItemInfo> Taken { get; } = [];

    // Gold and crystals that the player keeps.
    public int Gold { get; private set; }
    public int Crystals { get; private set; }

    /// <summary>Type of the evolve stone that was found; 0 for none.</summary>
    public int Stone { get; private set; }

    /// <summary>Levels of the lent cards, 0 for none.</summary>
    public int SlowBulletCard { get; private set; }
    public int SlowEnemyCard { get; private set; }

    SurvivalItemManager gifts = null!;

    protected override void Wake()
    {
        instance = this;
        ItemManager.isPVPSurvival = true;
        gifts = new(
            GameManager.Instance.isMasterLeague,
            SurvivalJoinCost.WonToday,
            SurvivalItemManager.GetDifficultSurvival()
        );
    }

    protected override void OnDestroy()
    {
        ItemManager.isPVPSurvival = false;
        RestorePlayerLooks();
    }

    /// <summary>Restores the skins, wings and evolve levels of the player's save file.</summary>
    public static void RestorePlayerLooks()
    {
        ItemManager.CheckSkinUsePvP(false);
        ItemManager.UpdateEvolve();
    }

    /// <summary>Resets all ships to their basic look and evolve level.</summary>
    public static void ResetLooks()
    {
        ResetSkins();
        ResetEvolveLevels();
    }

    /// <summary>Resets the evolve levels, except in squad races, where players use their own.</summary>
    static void ResetEvolveLevels()
    {
        if (SurvivalManager.Current is not { IsSquad: true })
            Array.Clear(ItemManager.evolveLevel);
    }

    public static void ResetSkins()
    {
        const int Last = 13;
        for (int ship = 1; ship <= Last; ship++)
            ItemManager.SkinOf(ship) = 0;
    }

    /// <summary>Shows the gifts of a wave, before its enemies arrive.</summary>
    public void Offer(int waveIndex)
    {
        RemoveOfferedGifts();
        SurvivalItemInfo[] drawn = gifts.Draw(waveIndex);
        float[] places = [.. GiftPositions.OrderBy(static _ => Rng.Value)];
        for (int i = 0; i < drawn.Length; i++)
            Pools
                .Spawn<SurvivalRandomItemHole>("MG/SurvivalRandomItem", new(places[i], GiftHeight))
                .StartRandom(drawn[i]);
    }

    /// <summary>Removes all gifts on offer, also when the player is out of the race.</summary>
    public void RemoveOfferedGifts()
    {
        foreach (SurvivalItemController gift in Offered.ToArray())
            gift.Vanish();
        Offered.Clear();
    }

    public void Take(SurvivalItemInfo gift)
    {
        Taken.Add(gift);
        RemoveOfferedGifts();
        Apply(gift);
        PlayerController.RefreshPowerDisplay();
    }

    void Apply(SurvivalItemInfo gift)
    {
        PlayerController ship = PlayerController.Instance;
        switch (gift.type)
        {
            case SurvivalItem.Power:
                ship.LevelBullUp(1);
                break;
            case SurvivalItem.Super:
                ItemManager.indexSuperWing = gift.value;
                ship.ApplySuperWingBonuses();
                Player.Instance.SuperPower(0);
                break;
            case SurvivalItem.Ship or SurvivalItem.OnlyShip or SurvivalItem.Skin:
                SwitchShip(gift.value, gift.skin);
                gifts.SkipToShip(gift.value);
                ship.LevelBullUp(1);
                break;
            case SurvivalItem.Drone or SurvivalItem.DroneSkin1:
                ItemManager.indexSkinDrone[gift.value - 1] = gift.type == SurvivalItem.DroneSkin1 ? 1 : 0;
                BonusMiniController.ShowDrone(gift.value - 1);
                ship.LevelBullUp(1);
                break;
            case SurvivalItem.Bomb:
                ItemInGamePlay.Instance.BoomClick(false);
                break;
            case SurvivalItem.Shield:
                ItemInGamePlay.Instance.InviClick();
                break;
            case SurvivalItem.Trap:
                SurvivalManager.Current?.SendTrap(gift.value);
                break;
            case SurvivalItem.GoldLeftGroup or SurvivalItem.GoldRightGroup:
                Gold += gift.value;
                break;
            case SurvivalItem.Crystal:
                Crystals += gift.value;
                break;
            case SurvivalItem.Evolve:
                // The ship may already have a higher level.
                int current = ItemManager.evolveLevel[ship.typeBull];
                ResetEvolveLevels();
                ItemManager.evolveLevel[ship.typeBull] = Math.Max(current, gift.value);
                Player.Instance.ActivateEvolve(true);
                break;
            case SurvivalItem.Card:
                TakeCard(CardInfo.Parse(gift.value));
                break;
            case SurvivalItem.Stone:
                Stone = gift.value;
                gifts.HasStone = true;
                break;
        }
    }

    /// <summary>Adds the gold for a coin that an enemy has dropped.</summary>
    public void AddCoin() => Gold += GoldPerCoin;

    static void SwitchShip(int ship, int skin)
    {
        ResetLooks();
        ItemManager.SkinOf(ship) = skin;
        PlayerController.Instance.UpdateLevelBull(ship - 1);
        Player.Instance.ChangePlayer(ship - 1);
    }

    void TakeCard(CardInfo card)
    {
        int level = (int)card.cardLevel;
        switch (card.cardType)
        {
            case CardType.PowerCard:
                PlayerController.Instance.LevelBullUp(level);
                break;
            case CardType.DamageCard:
                GameManager.Instance.mod_Damage.AddMod(
                    nameof(CardType.DamageCard),
                    DamagePerCardLevel * level,
                    replace: true
                );
                break;
            case CardType.SlowBulletCard:
                SlowBulletCard = level;
                break;
            case CardType.SlowEnemyCard:
                SlowEnemyCard = level;
                break;
        }
    }
}
