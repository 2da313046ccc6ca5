/*
 * Copies values from the remote configuration into public static fields of ItemManager.
 * TakeRemoteValues goes through the remote keys and finds the field for each by reflection, so a
 * field's name and type decide what it receives. FillFirstWinBands then works out the
 * first_win_level arrays from the text in first_win_default, which is why it has to run after the
 * copying.
 */
using System.Globalization;
using System.Reflection;

namespace Vantorix.Game;

public partial class ItemManager
{
    /// <summary>Fields that are named apart from their remote value.</summary>
    static readonly (string Field, RemoteConfigKey Key)[] NamedApart =
    [
        (nameof(typeStarterPack1), RemoteConfigKey.starter_pack1_type), (nameof(showLogicReviveGold), RemoteConfigKey.show_logic_button_gold_revive),
        (nameof(showVideoTurn2Rivive), RemoteConfigKey.show_video_turn2_revive), (nameof(rateInappPopupEndgame), RemoteConfigKey.rate_inapp_endgame_show),
        (nameof(ratePopupMatrixEndgame), RemoteConfigKey.rate_popup_matrix_endgame), (nameof(first_win_default), RemoteConfigKey.first_win_avg),
    ];

    /// <summary>Other screens set these.</summary>
    static readonly string[] NotCopied = [nameof(on_off_review), nameof(daily_video_reward), nameof(max_crystal_bonus_video), nameof(offset_percent_gold_revive)];

    /// <summary>Takes up the tunable values; the home screen does so whenever it starts.</summary>
    public static void TakeRemoteValues()
    {
        // A key reaches a field by spelling alone here. Renaming such a field compiles, but the
        // lookup then finds nothing and the field keeps its initial value.
        IEnumerable<(string Field, RemoteConfigKey Key)> sameName = Enum.GetValues<RemoteConfigKey>().Select(static key => (key.ToString(), key));
        // The pairs of NamedApart come last, so their value wins if a field is also matched by its
        // own name.
        foreach ((string name, RemoteConfigKey key) in sameName.Concat(NamedApart))
        {
            // Keys without a public static field are passed over silently. GetField finds no
            // properties, so a value such as timeSpinEvent cannot be set this way.
            if (typeof(ItemManager).GetField(name, BindingFlags.Public | BindingFlags.Static) is not { } field || NotCopied.Contains(name))
                continue;
            FBRemoteConfigManager remote = FBRemoteConfigManager.Instance;
            // Each value is boxed as the field's own type. Whatever is neither int nor float gets
            // a string, so a matched field of another type would make SetValue throw an
            // ArgumentException.
            field.SetValue(null, field.FieldType == typeof(int) ? remote.GetIntValue(key) : field.FieldType == typeof(float) ? remote.GetFloatValue(key) : remote.GetStringValue(key));
        }
        // Once countGoHome is no longer 0, the bands keep their numbers even if the copied text
        // has changed.
        if (countGoHome == 0)
            FillFirstWinBands();
    }

    /// <summary>An entry that is no number stays 0.</summary>
    static void FillFirstWinBands()
    {
        // The shorter of list and array ends the loop; levels beyond the list keep what they had.
        string[] entries = first_win_default.Split(',');
        for (int level = 0; level < Math.Min(entries.Length, first_win_level.Length); level++)
        {
            // The invariant culture reads "2.5" as two and a half on a computer of any language.
            // The list "2.5,x,4" gives 2.5, 0 and 4.
            float tries = first_win_level[level] = float.TryParse(entries[level], CultureInfo.InvariantCulture, out float number) ? number : 0;
            // The four bands are multiples of the same entry: an entry of 4 with a rate of 0.5
            // gives 2. An entry of 0 makes all four 0.
            first_win_level_min[level] = tries * first_win_rate_min;
            first_win_level_min2[level] = tries * first_win_rate_min2;
            first_win_level_max[level] = tries * first_win_rate_max;
            first_win_level_max2[level] = tries * first_win_rate_max2;
        }
    }

    /// <summary>
    /// Receives the value of first_win_avg through NamedApart. Assigning it alone changes no band,
    /// because only FillFirstWinBands reads it into the arrays.
    /// </summary>
    public static string first_win_default = "";
    public static int typeStarterPack1 = 1, starterPackGroup = 2, firstStarterPrice = 3, firstCrystalPrice = 2;
    /// <summary>
    /// The last two are listed in NotCopied, so a remote key of the same name does not overwrite
    /// them.
    /// </summary>
    public static int showBestSaleCrystalLow = 1, max_crystal_bonus_video = 1, offset_percent_gold_revive = 5;
    public static string daily_video_reward = "1000,2000,1", daily_quest_reward = "1000,1,11";

    /// <summary>Seconds between two wheels of the endless mode.</summary>
    public static int timeCappingEndless = 180;

    /// <summary>
    /// Three days of 86400 seconds. The copying supplies only int, float and string, so neither
    /// this double nor activeTourCP may share its name with a remote key.
    /// </summary>
    public static double timeReset3Day = 259200;
    public static CPRange activeTourCP = CPRange.Range_1;

    // These hold what stands here until the first values were taken up.
    public static int showLogicReviveGold;
    public static int showVideoTurn2Rivive;
    public static int rateInappPopupEndgame = 100;
    public static int ratePopupMatrixEndgame = 10;
    public static int rate_DailyGift_X2Reward;
    public static int rate_DailyTask_X2Reward;
    public static int rate_Spin_X2Reward;
    /// <summary>
    /// The spelling counts: only a key written exactly like this can fill the field, so correct
    /// both or neither.
    /// </summary>
    public static int rate_Weeky_X2Reward;
    public static int on_off_DailyGift_X2Reward_HotItem;
    public static int on_off_DailyTask_X2Reward_Task3;
    public static int on_off_DailyTask_X2Reward_Task5;
    public static int cooldown_Popup_Inapp = 600;
    public static int cooldown_First_VideoBonus = 300;
    public static int cooldown_FreeGold_Video = 1800;
    public static int position_subscription_shop;
    public static int time_grateful = 24;
    public static int on_off_grateful = 1;
    public static int on_off_pvp_season;
    public static int rate_sale_or_normal = 100;
    public static string daily_video_number_stage = "1,5,10";
    public static int on_off_gold_pack;
    public static int on_off_free_gold = 1;
    public static int cooldown_video_bonus_gold = 600;
    public static string time_start_video_bonus_gold = "180,300,420,540,660";
    public static int time_offline_free_spin = 43200;
    public static int count_spin_endgame_max;
    public static int care_video_min = 5;
    public static int care_video_min2 = 10;
    public static int care_video_max = 30;
    public static int care_video_max2 = 50;
    public static int wave_dont_show_relife_video = 1;
    public static int time_save_me_count = 10;
    public static int time_countdowm_energy = 120;
    public static int on_off_invite_friend = 1;
    public static int on_off_free_today = 1;
    public static int on_off_checkout_pvp;
    public static int free_turn_survival = 2;
    public static int relife_gold_to_crystal_medium;
    public static int relife_gold_to_crystal_hard;
    public static int relife_gold_to_crystal_crazy;
    public static int relife_gold_to_crystal_specialmode;
    public static int sync_data_capping = 300;
    public static int on_off_inter_backup = 1;
    public static int on_off_save_me_video_lv4;
    public static int rate_only_save_me_video;
    public static int rateRecommendPopup;
    /// <summary>
    /// Listed in NotCopied, so it stays 0 until other code assigns it.
    /// </summary>
    public static int on_off_review;
}
