using System.Globalization;

namespace Vantorix.Game;

public enum CompetitionRewardType
{
    Crystal,
    NormalChest,
    EpicChest,
    MythicalChest,

    /// <summary>Points for the ranking.</summary>
    Score,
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

    /// <summary>Its sprites are a mythical chest, an epic chest, a normal chest and a crystal.</summary>
    public SpriteSwitcher Icon = null!;
    public GameObject ScoreTitle = null!;

    public void ShowReward(CompetitionReward reward, int rank)
    {
        bool showsScore = rank > LastRankWithIcon || reward.Type == CompetitionRewardType.Score;
        ScoreTitle.SetActive(showsScore);
        ScoreText.GameObject.SetActive(showsScore);
        Icon.GameObject.SetActive(!showsScore);
        AmountText.GameObject.SetActive(!showsScore);

        string amount = reward.Amount.ToString(CultureInfo.InvariantCulture);
        ScoreText.Value = amount;
        AmountText.Value = reward.Type == CompetitionRewardType.Crystal ? amount : "X" + amount;
        Icon.ShowUiSprite(GetIconIndex(reward.Type));
    }

    static int GetIconIndex(CompetitionRewardType type) =>
        type switch
        {
            CompetitionRewardType.EpicChest => 1,
            CompetitionRewardType.NormalChest => 2,
            CompetitionRewardType.Crystal => 3,
            _ => 0,
        };
}
