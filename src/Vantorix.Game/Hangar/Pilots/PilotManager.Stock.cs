namespace Vantorix.Game;

// Which pilots are owned, who sits in the ship, and how rested they are.
public partial class PilotManager
{
    public static int GetPilotUsing() => DecodeData.Get(GAMESTATE.PILOT_USING);
    public static void SetPilotUsing(int pilot) => DecodeData.Set(GAMESTATE.PILOT_USING, pilot);
    public static int GetCoPilotUsing(int coPilot) => DecodeData.Get(GAMESTATE.CO_PILOT_USING + coPilot);
    public static void SetCoPilotUsing(int coPilot, int pilot) => DecodeData.Set(GAMESTATE.CO_PILOT_USING + coPilot, pilot);
    public static int GetPilotUnlock(int pilot) => DecodeData.Get(GAMESTATE.PILOT_UNLOCK + pilot);

    public static void SetPilotUnlock(int pilot, int value, PilotSource source, string? bindingToken)
    {
        DecodeData.Set(GAMESTATE.PILOT_UNLOCK + pilot, value);
        if (source != PilotSource.NONE && UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnObtainPilot(pilot, value, source, bindingToken);
    }

    public static int GetPilotEnergy(int pilot) => DecodeData.Get(GAMESTATE.PILOT_ENERGY + pilot, SyncDataUtil.MAX_PILOT_ENERGY);

    /// <summary>Adds. Below the cap a point comes back every 15 minutes, <paramref name="timeReduce"/> seconds of which have passed already.</summary>
    public static void SetPilotEnergy(int pilot, int value, int timeReduce)
    {
        int energy = Math.Clamp(GetPilotEnergy(pilot).AddSaturated(value), 0, SyncDataUtil.MAX_PILOT_ENERGY);
        DateTime now = TimeFromToGoogle.Instance.Now;
        if (energy < SyncDataUtil.MAX_PILOT_ENERGY && ItemManager.ReadTimestamp(GAMESTATE.PILOT_TIME_REGEN + pilot, now) <= now)
            ItemManager.WriteTimestamp(GAMESTATE.PILOT_TIME_REGEN + pilot, now.AddSeconds(SyncDataUtil.TIME_PILOT_REGEN - timeReduce));
        DecodeData.Set(GAMESTATE.PILOT_ENERGY + pilot, energy);
    }

    public static int GetItemRecharge() => DecodeData.Get(GAMESTATE.ITEM_RECHARGE);
    public static void SetItemRecharge(int value) => DecodeData.Set(GAMESTATE.ITEM_RECHARGE, value == 0 ? 0 : GetItemRecharge().AddSaturated(value));

    public static TypeRewardAll GetTypeRewardPilot(int pilot) => (TypeRewardAll)(pilot < 26 ? 204 + pilot : 212 + pilot);

    public static void ResetPilotIndex() => Array.Clear(Instance.pilotIndex);

    [Unbuilt("the skills of pilots")]
    public static void ApplyPilotIndex() { }
}
