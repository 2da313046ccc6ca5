namespace Vantorix.Game;

// Which pilots are owned, and how rested they are.
public partial class PilotManager
{
    const int FirstEnergy = 50, EnergyForTen = 5;

    /// <summary>The more pilots, the longer each of them lasts.</summary>
    public static int MaxEnergy => FirstEnergy + EnergyForTen * (GetTotalPilotOwned() / 10);

    public static int GetPilotUnlock(int pilot) => DecodeData.Get(GAMESTATE.PILOT_UNLOCK + pilot);

    public static void SetPilotUnlock(int pilot, int value, PilotSource source, string? bindingToken)
    {
        DecodeData.Set(GAMESTATE.PILOT_UNLOCK + pilot, value);
        if (source != PilotSource.NONE && UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnObtainPilot(pilot, value, source, bindingToken);
    }

    public static int GetPilotEnergy(int pilot) => DecodeData.Get(GAMESTATE.PILOT_ENERGY + pilot, FirstEnergy);

    /// <summary>When the next point comes back.</summary>
    public static DateTime NextEnergy(int pilot) => ItemManager.ReadTimestamp(GAMESTATE.PILOT_TIME_REGEN + pilot, Now);

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>Below the cap a point comes back every 15 minutes, <paramref name="timeReduce"/> seconds of which have passed already.</summary>
    public static void AddPilotEnergy(int pilot, int value, int timeReduce)
    {
        int most = MaxEnergy, energy = Math.Clamp(GetPilotEnergy(pilot).AddSaturated(value), 0, most);
        if (energy < most && NextEnergy(pilot) <= Now)
            ItemManager.WriteTimestamp(GAMESTATE.PILOT_TIME_REGEN + pilot, Now.AddSeconds(GameNumbers.TIME_PILOT_REGEN - timeReduce));
        DecodeData.Set(GAMESTATE.PILOT_ENERGY + pilot, energy);
    }

    /// <summary>Adds what has come back since.</summary>
    public static void UpdatePilotEnergy(int pilot)
    {
        if (GetPilotEnergy(pilot) >= MaxEnergy)
            return;
        // Read before the clock: who has never flown is due now.
        DateTime next = NextEnergy(pilot);
        double gone = Math.Floor((Now - next).TotalSeconds);
        if (gone >= 0)
            AddPilotEnergy(pilot, (int)Math.Min(MaxEnergy, 1 + gone / GameNumbers.TIME_PILOT_REGEN), (int)(gone % GameNumbers.TIME_PILOT_REGEN));
    }

    /// <summary>For a battle that never came. What he has rested since counts too.</summary>
    public static void GiveBackEnergy(int pilot, int energy)
    {
        UpdatePilotEnergy(pilot);
        AddPilotEnergy(pilot, energy, 0);
    }

    public static int GetItemRecharge() => DecodeData.Get(GAMESTATE.ITEM_RECHARGE);
    public static void AddItemRecharge(int value) => DecodeData.Set(GAMESTATE.ITEM_RECHARGE, GetItemRecharge().AddSaturated(value));

    /// <summary>A recharge fills one pilot up.</summary>
    public static bool TryRecharge(int pilot)
    {
        if (GetItemRecharge() <= 0 || GetPilotEnergy(pilot) >= MaxEnergy)
            return false;
        AddItemRecharge(-1);
        AddPilotEnergy(pilot, MaxEnergy, 0);
        MGEncryptedData.Save(false);
        return true;
    }

    public static TypeRewardAll GetTypeRewardPilot(int pilot) => (TypeRewardAll)(pilot < 26 ? 204 + pilot : 212 + pilot);
}
