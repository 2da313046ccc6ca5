namespace Vantorix.Game;

// Stock of battle boosters. If "get" is true the number is loaded, otherwise it is saved.
public partial class PlayerState
{
    public static void LoadOrSavePowerBoosters(bool get)
    {
        if (get)
            PowerBoosterCount = GetStored("NumPower");
        else
            SetStored("NumPower", PowerBoosterCount);
    }

    public static void LoadOrSaveSuperBoosters(bool get) => LoadOrSave(get, "NumSuper", ref SuperBoosterCount);

    public static void LoadOrSaveExtraLives(bool get) => LoadOrSave(get, "NumLife", ref ExtraLifeCount);

    public static void LoadOrSaveBombs(bool get) => LoadOrSave(get, "NumBoom", ref BombCount);

    public static void LoadOrSaveShields(bool get) => LoadOrSave(get, "NumShield", ref ShieldCount);

    public static void LoadOrSaveSlowMotions(bool get) => LoadOrSave(get, "NumSlow", ref SlowMotionCount);

    static void LoadOrSave(bool get, string key, ref int count)
    {
        if (get)
            count = GetStored(key);
        else
            SetStored(key, Math.Max(0, count));
    }
}
