namespace Vantorix.Game;

/// <summary>
/// The pilots that fly with the ship: one captain and up to two co-pilots. Those who pay energy for a battle bring their
/// skills along.
/// </summary>
public partial class PilotManager : TSingleton<PilotManager>
{
    /// <summary>The bonuses of the current battle's pilots, by <see cref="PilotSkill"/>.</summary>
    public float[] pilotIndex = new float[Enum.GetValues<PilotSkill>().Length];

    /// <summary>Percent, of this battle's pilots.</summary>
    public static float ShipDamage => Instance.pilotIndex[(int)PilotSkill.INCREASE_SHIP_DAMAGE];

    public static void ResetPilotIndex() => Array.Clear(Instance.pilotIndex);

    /// <summary>Adds what the pilots of this battle can do. The captain does it better the more the others know.</summary>
    public static void ApplyPilotIndex() => Apply(ItemManager.isActiveCoPilot1, ItemManager.isActiveCoPilot2);

    static void Apply(bool first, bool second)
    {
        if (first)
            AddSkills(GetCoPilotUsing(1), 1);
        if (second)
            AddSkills(GetCoPilotUsing(2), 1);
        AddSkills(GetPilotUsing(), (TechManager.GetTechStat(TechID.EXP_BUFFER) + GetPerBuffCaptain() + 100) / 100);
    }

    /// <summary>Asks with those who could pay for a battle now, in place of those of the last one.</summary>
    public static T AskBeforeBattle<T>(int energy, Func<T> ask)
    {
        float[] last = Instance.pilotIndex;
        Instance.pilotIndex = new float[last.Length];
        if (CanPay(GetPilotUsing()))
            Apply(CanPay(GetCoPilotUsing(1)), CanPay(GetCoPilotUsing(2)));
        T answer = ask();
        Instance.pilotIndex = last;
        return answer;

        bool CanPay(int pilot)
        {
            if (pilot > 0)
                UpdatePilotEnergy(pilot);
            return pilot > 0 && GetPilotEnergy(pilot) >= energy;
        }
    }

    /// <summary>Percent.</summary>
    public static int GetPerBuffCaptain() => CoSeats.Select(GetCoPilotUsing).Where(static pilot => pilot > 0).Sum(GetPilotLevel);

    static void AddSkills(int pilot, float weight)
    {
        if (pilot <= 0)
            return;
        foreach ((PilotSkill skill, int rank) in PilotBook.Of(pilot).Skills)
            Instance.pilotIndex[(int)skill] += weight * PilotBook.Value(skill, rank, GetPilotLevel(pilot));
    }
}
