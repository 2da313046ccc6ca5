/*
 * Holds tunable numbers and texts in public static fields, which other code reads and writes
 * directly. Nothing here checks a range or saves a value, so an assignment lasts only as long as
 * the program runs. A field without an initial value starts at 0, and code that runs before the
 * configuration is copied works with that 0 or with the number given here.
 */
namespace Vantorix.Game;

public partial class ItemManager
{
    // The home screen copies these from the remote configuration; until then they hold what stands here.
    public static int showLogicReviveGold;
    public static int showVideoTurn2Rivive;
    public static int rateInappPopupEndgame = 100;
    public static int ratePopupMatrixEndgame = 10;
    public static int rate_DailyGift_X2Reward;
    public static int rate_DailyTask_X2Reward;
    public static int rate_Spin_X2Reward;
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
    /// <summary>
    /// Three numbers in one text, separated by commas without spaces. Code that needs the single
    /// numbers has to split and parse it, so a new value should keep this form.
    /// </summary>
    public static string daily_video_number_stage = "1,5,10";
    public static int on_off_gold_pack;
    public static int on_off_free_gold = 1;
    public static int cooldown_video_bonus_gold = 600;
    /// <summary>
    /// The same comma-separated form, here with five rising numbers that lie 120 apart, from 180 to
    /// 660.
    /// </summary>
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
    public static int on_off_review;
}
