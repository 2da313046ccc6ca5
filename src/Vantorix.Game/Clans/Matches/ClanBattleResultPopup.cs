namespace Vantorix.Game;

/// <summary>The result of a clan battle: the winner, all fights, and the rewards.</summary>
public sealed class ClanBattleResultPopup : SingletonPopup<ClanBattleResultPopup>
{
    public ClanScoreView ScoreView = null!;
    public Text TitleText = null!;
    public Text PrizeNoteText = null!;
    public PrizeTag[] PrizeTags = [];
    public GameObject FightContainer = null!;

    readonly List<ClanFightRow> fightRows = [];

    /// <summary>Returns the text key of the outcome for the own clan.</summary>
    public static string GetTitleKey(ClanBattleInfo battle) =>
        battle.Wins.CompareTo(battle.OpponentWins) switch
        {
            > 0 => "clan_war_won",
            0 => "clan_war_drawn",
            _ => "clan_war_lost",
        };

    static string GetSound(ClanBattleInfo battle) =>
        battle.Wins.CompareTo(battle.OpponentWins) switch
        {
            > 0 => "match-lead",
            0 => "match-full",
            _ => "match-behind",
        };

    /// <summary>Shows the result of a battle that has just ended, and what the player gets for it.</summary>
    /// <param name="hasFought">Whether the player has fought. Members who have only watched get no reward.</param>
    public void ShowNewResult(ClanBattleInfo battle, bool hasFought)
    {
        ShowScore(battle);
        (int gold, int clanGold, _) = ClanBattleRules.GetPrizes(battle.Wins, battle.OpponentWins);
        if (hasFought)
            ShowPrizes(new(RewardType.Gold, gold), new(RewardType.ClanGold, clanGold), Localize("clan_battle_prize"));
        else
            ShowPrizes(null, null, Localize("clan_battle_no_prize"));
        ShowOnTop();
        SoundManager.Instance.PlayInterfaceSound(GetSound(battle), isOneShot: true);
        RequestFights(battle);
    }

    /// <summary>Shows the result of an earlier battle, without its reward.</summary>
    public void ShowOldResult(ClanBattleInfo battle)
    {
        ShowScore(battle);
        ShowPrizes(null, null, "");
        ShowOnTop();
        RequestFights(battle);
    }

    void ShowScore(ClanBattleInfo battle)
    {
        ScoreView.Show(battle);
        TitleText.Key = GetTitleKey(battle);
    }

    void ShowPrizes(Prize? gold, Prize? clanGold, string note)
    {
        PrizeTags[0].Show(gold);
        PrizeTags[1].Show(clanGold);
        PrizeNoteText.Value = note;
    }

    void RequestFights(ClanBattleInfo battle) =>
        ClanRequests.Send(
            new ReadClanBattleFightsRequest { BattleId = battle.Id },
            answer =>
            {
                if (this.Exists())
                    fightRows.Fill(
                        FightContainer,
                        "UI/ClanFightRow",
                        answer.Fights,
                        static (row, fight, _) => row.Show(fight)
                    );
            }
        );

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
