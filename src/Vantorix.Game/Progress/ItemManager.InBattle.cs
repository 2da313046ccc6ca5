namespace Vantorix.Game;

/// <summary>What a battle asks of the player's progress.</summary>
public partial class ItemManager
{
    /// <summary>The weapon index of a random-ship match; -1 for none.</summary>
    public static int pvpRandomShip
    {
        get => _pvpRandomShip;
        set => _pvpRandomShip = value;
    }

    public static bool IsPVPRandomShip() => pvpRandomShip != -1;

    public static int GetSuperWingStar(int wing) => DecodeData.Get("SuperWingStar" + wing);

    /// <summary>0 to 3, by ship number.</summary>
    public static int GetShipUnlockEvolve(int ship) => DecodeData.Get("EShip" + ship);

    public static int GetShipCostumeUsing(int ship) => DecodeData.Get("SCOSTU" + ship);

    public static int GetTalentLevel(TalentID talent) => DecodeData.Get("TLVNEW2" + talent);

    /// <summary>The evolve stages of all ships together.</summary>
    public static int GetEvolveRank() =>
        Enumerable.Range(1, SyncDataUtil.MAX_SHIP).Select(GetShipUnlockEvolve).Where(static stage => stage is >= 1 and <= 3).Sum();

    /// <summary>All three difficulties of the boss have dropped all their crystals.</summary>
    public static bool CheckBossCrystalDone(int levelBoss)
    {
        if (levelBoss < 1 || levelBoss > SyncDataUtil.maxValueCr.Length)
        {
            Log.Error($"Boss {levelBoss} drops no crystals");
            return false;
        }
        int most = SyncDataUtil.maxValueCr[levelBoss - 1];
        return Enumerable.Range(1, 3).All(difficulty => MGEncryptedData.GetInt("CrystalDrop" + difficulty + levelBoss * 4) >= most);
    }
}
