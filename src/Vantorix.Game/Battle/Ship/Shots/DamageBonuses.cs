namespace Vantorix.Game;

/// <summary>The player's bonuses on the damage of all shots: the damage talent and the evolve rank.</summary>
public static class DamageBonuses
{
    /// <summary>Points of the damage talent. Each adds 5 % to the damage. -1 until they are read in a battle.</summary>
    static float damageTalentPoints = -1;

    static DamageBonuses()
    {
        World.OnSceneEnd(ResetDamageTalent);
        World.OnReset(ResetDamageTalent);
    }

    static void ResetDamageTalent() => damageTalentPoints = -1;

    static bool AreCounted => BattleManager.Instance.Mode.ShipRules.Upgrades == CountedUpgrades.All;

    /// <summary>Returns the damage with the player's bonuses. Matches that make all players equal have none.</summary>
    internal static float Apply(float damage)
    {
        if (AreCounted)
            AddTalentAndRank(ref damage);
        return damage;
    }

    /// <summary>The same for rockets, which have the bonus of the evolve rank even in survival races.</summary>
    internal static float ApplyToRocket(float damage)
    {
        if (!CurrentBattle.IsSuperLeagueMatch)
            AddTalentAndRank(ref damage);
        return damage;
    }

    /// <summary>Adds the bonuses from the damage talent and the evolve rank.</summary>
    public static void AddTalentAndRank(ref float damage)
    {
        if (damageTalentPoints == -1)
            damageTalentPoints = TalentLevels.Get(TalentId.Damage) / 3f;
        // The talent cannot have more points, unless somebody has tampered with the save.
        const int MaxTalentPoints = 4;
        if (damageTalentPoints > MaxTalentPoints || !AreCounted)
            damageTalentPoints = 0;
        float rankPercent = PlayerController.HasInstance ? PlayerController.Instance.Damage.EvolveRankPercent : 0;
        damage += damage / 20 * damageTalentPoints + damage * rankPercent / 100;
    }
}
