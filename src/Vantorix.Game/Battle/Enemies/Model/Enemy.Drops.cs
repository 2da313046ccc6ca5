namespace Vantorix.Game;

// The drop rules of ordinary kills.
public partial class Enemy
{
    const int PowerUp = BonusController.BULLET_ITEM_INDEX;
    const int SuperPowerUp = BonusController.SUPER_ITEM_INDEX;
    const int Nothing = BonusController.NOTHING;

    /// <summary>Whether something has already dropped, so that the drop rules are skipped.</summary>
    public bool isForceDropBonus;
    public bool forceDropPower;
    public bool dropShipTutorial;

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
    static readonly Dictionary<TypeChallenge, (int From, int To)> ChallengeShips = new()
    {
        [TypeChallenge.Gold] = (0, 2),
        [TypeChallenge.Crystal] = (3, 5),
        [TypeChallenge.Ticket] = (3, 5),
        [TypeChallenge.Stone] = (5, 7),
        [TypeChallenge.Piece] = (7, 9),
    };

    /// <summary>Drops a pickup. Nothing drops in a boss rush, nor from the parts of a boss.</summary>
    public BonusController? Drop(int type)
    {
        if (Battle is { bossRush: true } || (boss && !isBoss))
            return null;
        BonusController pickup = Pools.Spawn<BonusController>("Bonus", mTransform.Position);
        pickup.SetType(type);
        return pickup;
    }

    /// <summary>Whether the mode has no power-up drops, so that no enemy is marked as carrying one.</summary>
    static bool IsWithoutDrops =>
        Battle
            is { survival: true }
                or { bossRush: true }
                or { bossCampaign: true }
                or { isUniverseX: true }
                or { isGuardian: true };

    public void Drop()
    {
        if (isLucky || isForceDropBonus || IsWithoutDrops || DropBonusTryShip())
            return;
        CheckDropBonus();
    }

    public bool DropBonusTryShip()
    {
        if (ItemManager.checkDrop || WaveNumber != 9 || Battle is { isPvP: true })
            return false;
        int ship = TrialShips.FirstOrDefault(row => row.Level == GameManager.levelScene).Ship;
        if (ship == 0 || OwnsShip(ship))
            return false;
        Drop(BonusController.TypeOfShip(ship));
        ItemManager.checkDrop = true;
        return true;
    }

    public void CheckDropBonus()
    {
        if (Battle is { survival: true } or { bossRush: true })
            return;
        if (dropBonusEnemy != DropBonusEnemy.normal)
        {
            if (dropBonusEnemy is DropBonusEnemy.bullet or DropBonusEnemy.super)
                Drop(dropBonusEnemy == DropBonusEnemy.super ? SuperPowerUp : PowerUp);
            return;
        }
        float roll = Rng.Range(0f, 100);
        float usual = WithBonus(percentBonus, PilotBonus(PilotSkill.INCREASE_POWER_DROP) * 0.01f);
        forceDropPower = roll >= usual && roll < WithBonus(usual, Battle?.mod_AddPowerChance.total ?? 0);
        if (roll >= usual && !forceDropPower)
        {
            BuffDrop();
            return;
        }
        // CheckDropShip then drops a power-up instead of a ship.
        if (forceDropPower)
            dropType = DropBonusEnemy.normal;
        if (Battle is { isHellMode: true } || dropType is DropBonusEnemy.bullet or DropBonusEnemy.super)
            DropPowerOrSuperBonus(dropType == DropBonusEnemy.super && Battle is not { isHellMode: true });
        else if (roll < (Battle is { isDailyChallenge: true } ? 30 : 50))
            CheckDropShip();
        else
            CheckDropItem();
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

    public void DropPowerOrSuperBonus(bool superItem)
    {
        int kind = superItem ? SuperPowerUp : PowerUp;
        if (BonusController.IsDropBonusTimePass(kind, false))
            Drop(kind);
    }

    public void DropPowerItem()
    {
        if (Battle is not ({ survival: true } or { bossRush: true }))
            DropPowerOrSuperBonus(false);
    }

    public void CheckDropShip()
    {
        if (TheShip.Controller is not { } ship || Battle is not { } battle)
            return;
        int kind = forceDropPower ? PowerUp : BonusController.GetRandomType(ship.typeBull, ship.levelBull);
        if (!battle.bossCampaign)
            AddFilterShipByWave(ref kind);
        bool isShip = BonusController.IsShip(kind);
        if (
            kind == Nothing
            || battle.survival
            || battle.bossRush
            || (isShip && (battle.isHeroMode || ItemManager.IsPVPRandomShip()))
            || !BonusController.IsDropBonusTimePass(kind, false)
        )
            return;
        if (
            kind != PowerUp
            && battle.isDailyChallenge
            && ChallengeShips.TryGetValue(ItemManager.typeChallenge, out (int From, int To) range)
            && (kind < range.From || kind > range.To)
        )
        {
            DropPowerOrSuperBonus(false);
            return;
        }
        Drop(kind);
        if (kind == PowerUp)
            ShowScavenger();
    }

    /// <summary>Discards some ship pickups: the stronger the ship, the later in a battle it drops.</summary>
    public static void AddFilterShipByWave(ref int shipType)
    {
        if (!BonusController.IsShip(shipType))
            return;
        int perWave = Battle is { endless: true } or { isPvP: true } ? 15 : 20;
        float chancePerWave =
            PilotBonus(PilotSkill.INCREASE_STRONG_SHIP) * 0.5f
            + ItemManager.GetTalentLevel(TalentID.LUCKY_SHIP) * 0.67f
            + perWave;
        float keepChance = Math.Min(100, chancePerWave * LevelManager.GetWaveIndex() + ShipKeepChances[shipType]);
        if (keepChance < Rng.Range(0, 100))
            shipType = Nothing;
    }

    public void CheckDropItem()
    {
        int kind = Rng.Range(0, 100) < 25 ? SuperPowerUp : PowerUp;
        if (!BonusController.IsDropBonusTimePass(kind, false))
            return;
        Drop(kind);
        if (kind == PowerUp)
            ShowScavenger();
    }

    void ShowScavenger()
    {
        if (forceDropPower)
            Battle?.PlayEIPopUpEffect(mTransform.Position, ExpertItemId.Scavenger, 0.6f, null);
    }

    /// <summary>May drop a power-up for a ship whose power has fallen behind the wave.</summary>
    public void BuffDrop()
    {
        const float Gap = 0.5f;
        float now = (float)Time.SinceSceneLoaded;
        int wave = LevelManager.GetWaveIndex();
        int power = TheShip.Controller?.levelBull ?? 0;
        if (now - GAMESTATE.LastTimeBuffDrop <= Gap || power >= wave + 1)
            return;
        int chance = (wave - power + 1) * Math.Max(0, 10 - wave);
        if (Rng.Range(0, 100) >= (chance < 3 ? 2 : chance))
            return;
        int superChance = (int)((Battle?.perDropSuperWing ?? 0) * 5) + 5;
        Drop(superChance >= Rng.Range(0, 100) ? SuperPowerUp : PowerUp);
        GAMESTATE.LastTimeBuffDrop = now;
    }
}
