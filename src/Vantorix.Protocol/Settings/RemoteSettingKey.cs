namespace Vantorix.Protocol;

/// <summary>
/// Settings that the server's operator can change. They have the names that he writes in his file, so even misspelt
/// ones stay as they are. Unless a comment says otherwise, times are in seconds, names with "rate" are chances in
/// percent, and names with "on_off" are switches. The page for people who host a server says more about each setting
/// (Settings/README.md in the server's project).
/// </summary>
public enum RemoteSettingKey
{
    // Revives.
    time_save_me_count, // How long players can decide whether to revive
    on_off_save_me_video_lv4, // Whether the first revive is always free for players up to level 4
    rate_only_save_me_video, // The first revive is free, and nothing else is offered
    wave_dont_show_relife_video, // Up to this wave, later revives never offer a better ship or drones
    relife_gold_to_crystal_medium, // Chance that the first revive costs crystals instead of being free, on "Normal"
    relife_gold_to_crystal_hard, // The same on "Hard"
    relife_gold_to_crystal_crazy, // The same on "Crazy"
    relife_gold_to_crystal_specialmode, // The same in missions

    // Difficulty of the campaign by player skill, which is measured by how often the player loses a level.
    is_change_level_of_defficult_new, // Whether the difficulty depends on skill
    data_config_level_of_defficult, // How it does
    first_win_avg, // How often players usually lose each level before they win it
    first_win_rate_min, // Very good players lose less often than this share of the usual number
    first_win_rate_min2, // The same for good players
    first_win_rate_max, // Weak players lose more often than this share of the usual number
    first_win_rate_max2, // The same for very weak players

    // Offers after a battle.
    show_ads_handler, // After which lost battles there can be an offer
    rate_inapp_endgame_show, // There is an offer after such a battle
    rate_popup_matrix_endgame, // A matrix piece is offered after a victory in the campaign
    cooldown_video_bonus_gold, // Longest pause between two offers of more gold

    // Free rewards and how often they come.
    on_off_free_today, // The page "Free today"
    cooldown_FreeGold_Video, // Pause after claiming the gold on that page
    cooldown_First_VideoBonus, // Pause after claiming anything else there
    on_off_free_gold, // Free gold in the shop, and for players who are short of gold
    on_off_invite_friend, // Whether players who are short of crystals are asked to invite friends
    time_offline_free_spin, // Playing time until the next free spin of the wheel
    time_countdowm_energy, // Time until the next point of energy
    free_turn_survival, // Number of free survival races a day
    rate_DailyGift_X2Reward, // The daily gift is doubled
    rate_DailyTask_X2Reward, // A reward of the daily gold tasks is doubled
    on_off_DailyGift_X2Reward_HotItem, // Whether the best daily gifts can be doubled, too
    rate_Weeky_X2Reward, // A reward of the weekly hunt is doubled
    rate_Spin_X2Reward, // A free spin of the wheel is doubled

    // Modes and matches.
    unlock_endless_level, // The campaign level that unlocks the endless mode
    bonusShipLimitMax, // How often the same ship can be found in one battle
    pvp_limit_bet_remote_40, // Above these daily winnings, in crystals, matches for gold cost a fee
    pvp_limit_bet_remote_60, // At these daily winnings, in crystals, the player cannot bet until the next day
    pvp_limit_bet_remote_gold_ratio, // How much gold counts as one crystal for these two limits

    // The shop.
    on_off_grateful, // Gifts after the first purchase
    time_grateful, // How many hours these gifts are available
    subscription_controller, // How long subscriptions last: 0 is 30 days, 1 is 10 days, 2 is 7 days

    // Saves.
    sync_data_capping, // Time between two saves on the server
}
