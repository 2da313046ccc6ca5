/*
 * Stores how many battle boosters of each kind the player owns, one save key per kind. A setter
 * replaces the whole count and turns a negative one into 0, so spending 3 of 2 leaves 0 and
 * reports nothing; callers must compare the count with the price first.
 */
namespace Vantorix.Game;

// Battle boosters in stock.
public partial class PlayerState
{
    /// <summary>
    /// These texts are the names in the save file. Changing one would make the stock saved under it
    /// unreachable.
    /// </summary>
    const string PowerBoostersKey = "NumPower";
    const string SuperBoostersKey = "NumSuper";
    const string ExtraLivesKey = "NumLife";
    const string BombsKey = "NumBoom";
    const string ShieldsKey = "NumShield";
    const string SlowMotionsKey = "NumSlow";

    public static int PowerBoosterCount
    {
        get => GetStored(PowerBoostersKey);
        set => SetStored(PowerBoostersKey, Math.Max(0, value));
    }

    public static int SuperBoosterCount
    {
        get => GetStored(SuperBoostersKey);
        set => SetStored(SuperBoostersKey, Math.Max(0, value));
    }

    public static int ExtraLifeCount
    {
        get => GetStored(ExtraLivesKey);
        set => SetStored(ExtraLivesKey, Math.Max(0, value));
    }

    public static int BombCount
    {
        get => GetStored(BombsKey);
        set => SetStored(BombsKey, Math.Max(0, value));
    }

    public static int ShieldCount
    {
        get => GetStored(ShieldsKey);
        set => SetStored(ShieldsKey, Math.Max(0, value));
    }

    public static int SlowMotionCount
    {
        get => GetStored(SlowMotionsKey);
        set => SetStored(SlowMotionsKey, Math.Max(0, value));
    }
}
