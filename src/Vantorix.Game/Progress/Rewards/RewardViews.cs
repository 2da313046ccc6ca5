using System.Globalization;

namespace Vantorix.Game;

public enum RewardType
{
    NORMAL_CHEST = 0,
    EPIC_CHEST = 1,
    CRYSTAL = 2,
    SCORE = 3,
    GOLD = 4,
    PERCENT_GOLD = 5,
    MYTHICAL_EPIC = 6,
}

/// <summary>A reward of a competition.</summary>
public class Reward
{
    public RewardType rewardType;
    public float amount;
}

/// <summary>A row in a competition's list of rewards. Lower ranks show only the score.</summary>
[Unused]
public class UIRewardItem : Component
{
    const int LastRankWithIcon = 10;

    public Text amountText = null!;
    public Text scoreText = null!;
    public ImageChange icon = null!;
    public GameObject scoreTitleObj = null!;

    public void SetData(Reward reward, int rank)
    {
        (string prefix, int picture, bool isIcon) = reward.rewardType switch
        {
            RewardType.NORMAL_CHEST => ("X", 2, true),
            RewardType.EPIC_CHEST => ("X", 1, true),
            RewardType.MYTHICAL_EPIC => ("X", 0, true),
            RewardType.CRYSTAL => ("", 3, true),
            _ => ("", 0, false),
        };
        bool isScore = rank > LastRankWithIcon || reward.rewardType == RewardType.SCORE;
        icon.GameObject.SetActive(isIcon && !isScore);
        amountText.GameObject.SetActive(isIcon && !isScore);
        scoreTitleObj.SetActive(isScore);
        scoreText.GameObject.SetActive(isScore);
        string amount = reward.amount.ToString(CultureInfo.InvariantCulture);
        amountText.Value = prefix + amount;
        scoreText.Value = amount;
        icon.ChangeImageUI(picture);
    }
}

/// <summary>The banner of a subscription: 1 golden, 2 crystal, 3 legendary.</summary>
public class UIRewardSub : SceneSingleton<UIRewardSub>
{
    public GameObject ojUiRewardSub = null!;
    public GameObject subGob = null!;
    public GameObject subCrystal = null!;
    public GameObject subLegendary = null!;

    public void Show(int typeSub)
    {
        GameObject banner = typeSub switch
        {
            3 => subLegendary,
            2 => subCrystal,
            _ => subGob,
        };
        banner.SetActive(true);
        ojUiRewardSub.SetActive(true);
    }

    public void Hide()
    {
        SoundManager.PlayClick();
        foreach (GameObject part in new[] { ojUiRewardSub, subGob, subCrystal, subLegendary })
            part.SetActive(false);
    }
}

/// <summary>A day in a series of daily rewards.</summary>
[Unused]
public class UIRewardDailyNew : Component
{
    public GameObject? doneObj;
    public Image? imgItem;
    public Text? txtValue;
}
