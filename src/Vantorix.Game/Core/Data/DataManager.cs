/*
 * Keeps level progress, hearts and booster time as encoded strings in MGEncryptedData. The getters
 * and setters go through ReadCode and WriteCode, which pair the store with DecodeData, and hold no
 * copy here. Keys come from PrefKey.
 */
namespace Vantorix.Game;

/// <summary>The names under which the older level progress is stored.</summary>
public class PrefKey
{
    /// <summary>
    /// Changing one of these strings cuts the game off from values already saved under the old key.
    /// </summary>
    public string LEVEL = "Level", STAR_LEVEL = "StarLevel", BEST_SCORE_LEVEL = "BestScoreLevel", HEART = "Heart", BOOSTER_TIME = "BoosterTime";
}

/// <summary>A small store of level progress with encoded numbers.</summary>
public class DataManager : Component
{
    public static DataManager? instance;
    public PrefKey prefKey = new();

    protected override void Start()
    {
        // Until this runs, the static reference is null.
        instance = this;
        if (Transform.Parent == null)
            GameObject.Persist();
    }

    public int GetLevel() => ReadCode(prefKey.LEVEL);
    public void SetLevel(int value) => WriteCode(value, prefKey.LEVEL);
    public int GetHeart() => ReadCode(prefKey.HEART);
    /// <summary>
    /// Adds to the stored amount instead of replacing it: with 3 stored, passing 2 stores 5.
    /// </summary>
    public void SetHeart(int value) => WriteCode(GetHeart().AddSaturated(value), prefKey.HEART);
    public int GetBoosterTime() => ReadCode(prefKey.BOOSTER_TIME);
    public void SetBoosterTime(int value) => WriteCode(GetBoosterTime().AddSaturated(value), prefKey.BOOSTER_TIME);
    public int GetStarLevel(int level) => ReadCode(prefKey.STAR_LEVEL + level);
    /// <summary>
    /// Each level has its own key, so level 12 uses "StarLevel12".
    /// </summary>
    public void SetStarLevel(int level, int starNumber) => WriteCode(starNumber, prefKey.STAR_LEVEL + level);
    public int GetBestScoreLevel(int level) => ReadCode(prefKey.BEST_SCORE_LEVEL + level);
    public void SetBestScoreLevel(int level, int bestScore) => WriteCode(bestScore, prefKey.BEST_SCORE_LEVEL + level);

    public void WriteCode(int value, string key) => MGEncryptedData.SetString(key, DecodeData.EncodeValue(value));
    public int ReadCode(string key) => DecodeData.DecodeValue(MGEncryptedData.GetString(key));
}
