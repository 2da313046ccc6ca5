/*
 * Puts competition rewards and subscription banners on screen; callers decide what appears, and
 * nothing is granted or stored here. A competition row turns a reward and a rank into either an
 * icon with an amount or a bare score. The subscription banner switches on one of three objects
 * together with a shared frame, and hides them all at once.
 */
using System.Globalization;

namespace Vantorix.Game;

public enum CompetitionRewardType
{
    NormalChest = 0,
    EpicChest = 1,
    Crystal = 2,
    Score = 3,
    Gold = 4,
    PercentGold = 5,
    MythicalEpic = 6,
}

/// <summary>A reward of a competition.</summary>
public class CompetitionReward
{
    public CompetitionRewardType Type;
    public float Amount;
}

/// <summary>A row in a competition's list of rewards. Lower ranks show only the score.</summary>
[AvailableForTemplates]
public class CompetitionRewardRow : Component
{
    const int LastRankWithIcon = 10;

    public Text AmountText = null!;
    public Text ScoreText = null!;
    public SpriteSwitcher Icon = null!;
    public GameObject ScoreTitle = null!;

    public void ShowReward(CompetitionReward reward, int rank)
    {
        // "picture" is the index of the icon.
        (string prefix, int picture, bool isIcon) = reward.Type switch
        {
            CompetitionRewardType.NormalChest => ("X", 2, true),
            CompetitionRewardType.EpicChest => ("X", 1, true),
            CompetitionRewardType.MythicalEpic => ("X", 0, true),
            CompetitionRewardType.Crystal => ("", 3, true),
            _ => ("", 0, false),
        };
        // Rank 10 can still have an icon, while rank 11 gets the score text whatever the type. A
        // type without an icon, such as Gold, shows neither in the top 10.
        bool isScore = rank > LastRankWithIcon || reward.Type == CompetitionRewardType.Score;
        bool hasIcon = isIcon && !isScore;
        Icon.GameObject.SetActive(hasIcon);
        AmountText.GameObject.SetActive(hasIcon);
        ScoreTitle.SetActive(isScore);
        ScoreText.GameObject.SetActive(isScore);
        // The invariant culture keeps the decimal point the same in every language: 2.5 normal
        // chests read "X2.5", 2.5 crystals "2.5".
        string amount = reward.Amount.ToString(CultureInfo.InvariantCulture);
        AmountText.Value = prefix + amount;
        ScoreText.Value = amount;
        Icon.ShowUiSprite(picture);
    }
}

/// <summary>Shows the banner of a subscription.</summary>
public class SubscriptionBanner : SceneSingleton<SubscriptionBanner>
{
    public GameObject Frame = null!;
    public GameObject GoldenBanner = null!;
    public GameObject CrystalBanner = null!;
    public GameObject LegendaryBanner = null!;

    public void Show(SubscriptionKind subscription)
    {
        // Kinds without a case get the golden banner. Other banners are not switched off here, so
        // Hide has to come between two different kinds.
        GameObject banner = subscription switch
        {
            SubscriptionKind.LegendarySubscription => LegendaryBanner,
            SubscriptionKind.CrystalSubcription => CrystalBanner,
            _ => GoldenBanner,
        };
        banner.SetActive(true);
        Frame.SetActive(true);
    }

    public void Hide()
    {
        SoundManager.PlayClick();
        // Which banner was shown is not remembered, so all three are switched off.
        foreach (GameObject part in new[] { Frame, GoldenBanner, CrystalBanner, LegendaryBanner })
            part.SetActive(false);
    }
}

/// <summary>A day in a series of daily rewards.</summary>
[AvailableForTemplates]
public class DailyRewardView : Component
{
    public GameObject? ReceivedMark;
    public Image? ItemImage;
    public Text? AmountText;
}
