namespace Vantorix.Game;

/// <summary>
/// The pilots of the ship: a captain and up to two co-pilots. Their skills count in a battle if they have paid energy
/// for it.
/// </summary>
public partial class PilotManager : PersistentSingleton<PilotManager>
{
    /// <summary>The bonuses of the current battle's pilots, by <see cref="PilotSkill"/>.</summary>
    public float[] pilotIndex = new float[Enum.GetValues<PilotSkill>().Length];

    /// <summary>In percent, from the pilots of the current battle.</summary>
    public static float ShipDamage => Instance.pilotIndex[(int)PilotSkill.INCREASE_SHIP_DAMAGE];

    public static void ResetPilotIndex() => Array.Clear(Instance.pilotIndex);

    /// <summary>
    /// Adds the bonuses of this battle's pilots. The captain's skills grow with the levels of the co-pilots.
    /// </summary>
    public static void ApplyPilotIndex() => Apply(ItemManager.isActiveCoPilot1, ItemManager.isActiveCoPilot2);

    static void Apply(bool hasCoPilot1, bool hasCoPilot2)
    {
        if (hasCoPilot1)
            AddSkills(GetCoPilotUsing(1), 1);
        if (hasCoPilot2)
            AddSkills(GetCoPilotUsing(2), 1);
        AddSkills(GetPilotUsing(), (TechManager.GetTechStat(TechID.EXP_BUFFER) + GetPerBuffCaptain() + 100) / 100);
    }

    /// <summary>
    /// Runs the query with the bonuses of the pilots who can pay for a battle now, instead of those from the last
    /// battle.
    /// </summary>
    public static T WithReadyPilots<T>(int energy, Func<T> query)
    {
        float[] bonusesBefore = Instance.pilotIndex;
        Instance.pilotIndex = new float[bonusesBefore.Length];
        if (CanPay(GetPilotUsing()))
            Apply(CanPay(GetCoPilotUsing(1)), CanPay(GetCoPilotUsing(2)));
        T result = query();
        Instance.pilotIndex = bonusesBefore;
        return result;

        bool CanPay(int pilot)
        {
            if (pilot > 0)
                UpdatePilotEnergy(pilot);
            return pilot > 0 && GetPilotEnergy(pilot) >= energy;
        }
    }

    /// <summary>Returns the captain's bonus from the levels of the co-pilots, in percent.</summary>
    public static int GetPerBuffCaptain() =>
        CoPilotSeats.Select(GetCoPilotUsing).Where(static pilot => pilot > 0).Sum(GetPilotLevel);

    static void AddSkills(int pilot, float weight)
    {
        if (pilot <= 0)
            return;
        foreach ((PilotSkill skill, int rank) in PilotBook.Of(pilot).Skills)
            Instance.pilotIndex[(int)skill] += weight * PilotBook.SkillBonus(skill, rank, GetPilotLevel(pilot));
    }
}
