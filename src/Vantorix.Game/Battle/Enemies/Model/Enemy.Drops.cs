namespace Vantorix.Game;

// The drop rules of ordinary kills.
public partial class Enemy
{
    const int PowerUp = Pickup.PowerUp;
    const int SuperPowerUp = Pickup.SuperMode;
    const int Nothing = Pickup.Nothing;

    /// <summary>Whether something has already dropped, so that the drop rules are skipped.</summary>
    public bool HasDropped;
    public bool IsPowerUpForced;
    public bool ShouldDropTutorialShip;

    /// <summary>Trial ships that drop in the ninth wave of these levels if the player does not own them.</summary>
    static readonly (int Level, int Ship)[] TrialShips =
    [
        (9, 4),
        (17, 5),
        (25, 6),
        (33, 7),
        (41, 8),
        (57, 9),
        (70, 10),
    ];

    /// <summary>Chance in percent that a ship pickup is kept in the first wave, by ship.</summary>
    static readonly int[] ShipKeepChances = [100, 100, 100, 90, 80, 70, 60, 50, 40, 30];

    /// <summary>Pickup types of the first and the last ship that may drop in a daily challenge, by its reward.</summary>
    static readonly Dictionary<ChallengeGood, (int From, int To)> ChallengeShips = new()
    {
        [ChallengeGood.Gold] = (0, 2),
        [ChallengeGood.Crystal] = (3, 5),
        [ChallengeGood.Ticket] = (3, 5),
        [ChallengeGood.Stone] = (5, 7),
        [ChallengeGood.Piece] = (7, 9),
    };

    /// <summary>Drops a pickup. Nothing drops in a boss rush, nor from the parts of a boss.</summary>
    public Pickup? DropPickup(int type)
    {
        if (Battle is { IsBossRush: true } || (IsBossOrPart && !IsBoss))
            return null;
        Pickup pickup = Pools.Spawn<Pickup>("Bonus", OwnTransform.Position);
        pickup.SetType(type);
        return pickup;
    }

    /// <summary>Whether the mode has no power-up drops, so that no enemy is marked as carrying one.</summary>
    static bool IsWithoutDrops =>
        Battle
            is { IsSurvival: true }
                or { IsBossRush: true }
                or { IsBossCampaign: true }
                or { IsUniverseX: true }
                or { IsGuardian: true };

    public void DropPickup()
    {
        if (IsPrizeCarrier || HasDropped || IsWithoutDrops || TryDropTrialShip())
            return;
        DropByRules();
    }

    public bool TryDropTrialShip()
    {
        if (PlayerState.HasDroppedTrialShip || WaveNumber != 9 || Battle is { IsPvP: true })
            return false;
        int ship = TrialShips.FirstOrDefault(row => row.Level == BattleManager.PlayedLevel).Ship;
        if (ship == 0 || OwnsShip(ship))
            return false;
        DropPickup(Pickup.TypeOfShip(ship));
        PlayerState.HasDroppedTrialShip = true;
        return true;
    }

    public void DropByRules()
    {
        if (Battle is { IsSurvival: true } or { IsBossRush: true })
            return;
        if (CarriedDrop != EnemyDrop.ByDropRules)
        {
            if (CarriedDrop is EnemyDrop.PowerUp or EnemyDrop.SuperMode)
                DropPickup(CarriedDrop == EnemyDrop.SuperMode ? SuperPowerUp : PowerUp);
            return;
        }
        float roll = GameRandom.Range(0f, 100);
        float usual = WithBonus(DropChancePercent, PilotBonus(PilotSkill.INCREASE_POWER_DROP) * 0.01f);
        IsPowerUpForced = roll >= usual && roll < WithBonus(usual, Battle?.PowerUpDropBonus.Total ?? 0);
        if (roll >= usual && !IsPowerUpForced)
        {
            TryDropCatchUpPower();
            return;
        }
        // TryDropShip then drops a power-up instead of a ship.
        if (IsPowerUpForced)
            PossibleDrop = EnemyDrop.ByDropRules;
        if (Battle is { IsHellMode: true } || PossibleDrop is EnemyDrop.PowerUp or EnemyDrop.SuperMode)
            TryDropPowerUp(PossibleDrop == EnemyDrop.SuperMode && Battle is not { IsHellMode: true });
        else if (roll < (Battle is { IsDailyChallenge: true } ? 30 : 50))
            TryDropShip();
        else
            TryDropRandomPowerUp();
    }

    /// <summary>
    /// Raises a chance in percent by a share of itself, or of the usual 12% if that is more, so that a bonus matters
    /// even where little drops. A chance of 0 remains 0.
    /// </summary>
    internal static float WithBonus(float chance, float share)
    {
        const int Usual = 12;
        return chance <= 0 ? chance : chance + share * Math.Max(chance, Usual);
    }

    public void TryDropPowerUp(bool superItem)
    {
        int kind = superItem ? SuperPowerUp : PowerUp;
        if (Pickup.TryClaimDrop(kind, false))
            DropPickup(kind);
    }

    public void TryDropOrdinaryPowerUp()
    {
        if (Battle is not ({ IsSurvival: true } or { IsBossRush: true }))
            TryDropPowerUp(false);
    }

    public void TryDropShip()
    {
        if (TheShip.Controller is not { } ship || Battle is not { } battle)
            return;
        int kind = IsPowerUpForced ? PowerUp : Pickup.PickOrdinaryDrop(ship.CurrentShipIndex, ship.WeaponPower);
        if (!battle.IsBossCampaign)
            DiscardShipByWave(ref kind);
        bool isShip = Pickup.IsNormalShip(kind);
        if (
            kind == Nothing
            || battle.IsSurvival
            || battle.IsBossRush
            || (isShip && (battle.IsHeroMode || PlayerState.IsRandomShipMatch()))
            || !Pickup.TryClaimDrop(kind, false)
        )
            return;
        if (
            kind != PowerUp
            && battle.IsDailyChallenge
            && ChallengeShips.TryGetValue(PlayerState.ChallengeGood, out (int From, int To) range)
            && (kind < range.From || kind > range.To)
        )
        {
            TryDropPowerUp(false);
            return;
        }
        DropPickup(kind);
        if (kind == PowerUp)
            ShowScavengerEffect();
    }

    /// <summary>Discards some ship pickups: the stronger the ship, the later in a battle it drops.</summary>
    public static void DiscardShipByWave(ref int shipType)
    {
        if (!Pickup.IsNormalShip(shipType))
            return;
        int perWave = Battle is { IsEndless: true } or { IsPvP: true } ? 15 : 20;
        float chancePerWave =
            PilotBonus(PilotSkill.INCREASE_STRONG_SHIP) * 0.5f
            + PlayerState.GetTalentLevel(TalentId.LUCKY_SHIP) * 0.67f
            + perWave;
        float keepChance = Math.Min(100, chancePerWave * LevelManager.GetWaveIndex() + ShipKeepChances[shipType]);
        if (keepChance < GameRandom.Range(0, 100))
            shipType = Nothing;
    }

    public void TryDropRandomPowerUp()
    {
        int kind = GameRandom.Range(0, 100) < 25 ? SuperPowerUp : PowerUp;
        if (!Pickup.TryClaimDrop(kind, false))
            return;
        DropPickup(kind);
        if (kind == PowerUp)
            ShowScavengerEffect();
    }

    void ShowScavengerEffect()
    {
        if (IsPowerUpForced)
            Battle?.ShowExpertItemIcon(OwnTransform.Position, ExpertItemId.Scavenger, 0.6f, null);
    }

    /// <summary>May drop a power-up for a ship whose power has fallen behind the wave.</summary>
    public void TryDropCatchUpPower()
    {
        const float Gap = 0.5f;
        float now = (float)Time.SinceSceneLoaded;
        int wave = LevelManager.GetWaveIndex();
        int power = TheShip.Controller?.WeaponPower ?? 0;
        if (now - GameState.LastBonusDropTime <= Gap || power >= wave + 1)
            return;
        int chance = (wave - power + 1) * Math.Max(0, 10 - wave);
        if (GameRandom.Range(0, 100) >= (chance < 3 ? 2 : chance))
            return;
        int superChance = (int)((Battle?.SuperWingDropBonus ?? 0) * 5) + 5;
        DropPickup(superChance >= GameRandom.Range(0, 100) ? SuperPowerUp : PowerUp);
        GameState.LastBonusDropTime = now;
    }
}
