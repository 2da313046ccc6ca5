namespace Vantorix.Game;

/// <summary>
/// The pilots of the ship: a captain and up to two co-pilots. Their skills count in a battle if they have paid energy
/// for it.
/// </summary>
public partial class PilotManager : PersistentSingleton<PilotManager>
{
    /// <summary>The bonuses of the current battle's pilots, by <see cref="PilotSkill"/>.</summary>
    public float[] SkillBonuses = new float[Enum.GetValues<PilotSkill>().Length];

    /// <summary>In percent, from the pilots of the current battle.</summary>
    public static float ShipDamageBonus => Instance.SkillBonuses[(int)PilotSkill.ShipDamage];

    /// <summary>Returns the bonus to a skill from the pilots of the current battle.</summary>
    public static float GetBonus(PilotSkill skill) => Instance.SkillBonuses[(int)skill];

    public static void ResetSkillBonuses() => Array.Clear(Instance.SkillBonuses);

    /// <summary>
    /// Adds the bonuses of this battle's pilots. The captain's skills grow with the levels of the co-pilots.
    /// </summary>
    public static void AddBattlePilotBonuses() =>
        AddCrewBonuses(BattleEquipment.IsCoPilot1Active, BattleEquipment.IsCoPilot2Active);

    /// <summary>Adds the bonuses of the captain and of the co-pilots who fly, too.</summary>
    static void AddCrewBonuses(bool hasCoPilot1, bool hasCoPilot2)
    {
        if (hasCoPilot1)
            AddSkillBonuses(GetCoPilot(1), 1);
        if (hasCoPilot2)
            AddSkillBonuses(GetCoPilot(2), 1);
        float captainPercent = TechProgress.GetStrength(TechId.CaptainsSchool) + GetCaptainBonusPercent() + 100;
        AddSkillBonuses(GetCaptain(), captainPercent / 100);
    }

    /// <summary>
    /// Answers a question about the next battle. While the query runs, the bonuses are those of the pilots who can pay
    /// the energy for it, instead of those from the last battle.
    /// </summary>
    public static T QueryWithReadyPilots<T>(int energy, Func<T> query)
    {
        float[] bonusesBefore = Instance.SkillBonuses;
        Instance.SkillBonuses = new float[bonusesBefore.Length];
        if (CanPay(GetCaptain()))
            AddCrewBonuses(CanPay(GetCoPilot(1)), CanPay(GetCoPilot(2)));
        T result = query();
        Instance.SkillBonuses = bonusesBefore;
        return result;

        bool CanPay(int pilot)
        {
            if (pilot <= 0)
                return false;
            RegenerateEnergy(pilot);
            return GetEnergy(pilot) >= energy;
        }
    }

    /// <summary>Returns by how much the co-pilots strengthen the captain's skills: one percent per level.</summary>
    public static int GetCaptainBonusPercent() =>
        CoPilotSeats.Select(GetCoPilot).Where(static pilot => pilot > 0).Sum(GetLevel);

    static void AddSkillBonuses(int pilot, float weight)
    {
        if (pilot <= 0)
            return;
        foreach ((PilotSkill skill, int rank) in PilotBook.GetPilot(pilot).Skills)
            Instance.SkillBonuses[(int)skill] += weight * PilotBook.GetSkillBonus(skill, rank, GetLevel(pilot));
    }
}
