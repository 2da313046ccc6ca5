using System.Globalization;
using System.Reflection;

namespace Vantorix.Game;

public partial class ItemManager
{
    /// <summary>Fields whose name differs from that of their remote config key.</summary>
    static readonly (string Field, RemoteConfigKey Key)[] DifferentlyNamedFields =
    [
        (nameof(rateInappPopupEndgame), RemoteConfigKey.rate_inapp_endgame_show),
        (nameof(ratePopupMatrixEndgame), RemoteConfigKey.rate_popup_matrix_endgame),
        (nameof(first_win_default), RemoteConfigKey.first_win_avg),
    ];

    /// <summary>
    /// Copies the remote config into the fields of the same name. Called whenever the home screen starts.
    /// </summary>
    public static void ApplyRemoteConfig()
    {
        IEnumerable<(string Field, RemoteConfigKey Key)> sameName = Enum.GetValues<RemoteConfigKey>()
            .Select(static key => (key.ToString(), key));
        foreach ((string name, RemoteConfigKey key) in sameName.Concat(DifferentlyNamedFields))
        {
            if (typeof(ItemManager).GetField(name, BindingFlags.Public | BindingFlags.Static) is { } field)
                field.SetValue(null, ReadRemoteValue(key, field.FieldType));
        }
        FillFirstWinBands();
    }

    static object ReadRemoteValue(RemoteConfigKey key, Type type)
    {
        RemoteConfigManager remote = RemoteConfigManager.Instance;
        if (type == typeof(int))
            return remote.GetIntValue(key);
        if (type == typeof(float))
            return remote.GetFloatValue(key);
        return remote.GetStringValue(key);
    }

    /// <summary>Entries that are not numbers count as 0.</summary>
    static void FillFirstWinBands()
    {
        string[] entries = first_win_default.Split(',');
        for (int level = 0; level < Math.Min(entries.Length, first_win_level.Length); level++)
        {
            _ = float.TryParse(entries[level], CultureInfo.InvariantCulture, out float tries);
            first_win_level[level] = tries;
            first_win_level_min[level] = tries * first_win_rate_min;
            first_win_level_min2[level] = tries * first_win_rate_min2;
            first_win_level_max[level] = tries * first_win_rate_max;
            first_win_level_max2[level] = tries * first_win_rate_max2;
        }
    }

    public static string first_win_default = "";
    public static int max_crystal_bonus_video = 1;

    /// <summary>Seconds between two spins of the wheel in endless mode.</summary>
    public static int timeCappingEndless = 180;

    public static int rateRecommendPopup;

    // These keep the values below until the remote config has been read.
    public static int time_save_me_count = 10;
    public static int on_off_save_me_video_lv4;
    public static int rate_only_save_me_video;
    public static int wave_dont_show_relife_video = 1;
    public static int relife_gold_to_crystal_medium;
    public static int relife_gold_to_crystal_hard;
    public static int relife_gold_to_crystal_crazy;
    public static int relife_gold_to_crystal_specialmode;
    public static int rateInappPopupEndgame = 100;
    public static int ratePopupMatrixEndgame = 20;
    public static int cooldown_video_bonus_gold = 600;
    public static int on_off_free_today = 1;
    public static int cooldown_FreeGold_Video = 1800;
    public static int cooldown_First_VideoBonus = 300;
    public static int on_off_free_gold = 1;
    public static int on_off_invite_friend = 1;
    public static int time_offline_free_spin = 3600;
    public static int time_countdowm_energy = 120;
    public static int free_turn_survival = 2;
    public static int rate_DailyGift_X2Reward;
    public static int rate_DailyTask_X2Reward;
    public static int on_off_DailyGift_X2Reward_HotItem;
    public static int rate_Weeky_X2Reward;
    public static int rate_Spin_X2Reward;
    public static int unlock_endless_level = 10;
    public static int on_off_grateful = 1;
    public static int time_grateful = 24;
    public static int sync_data_capping = 300;
}
