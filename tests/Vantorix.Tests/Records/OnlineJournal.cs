using System.Text.Json;
using System.Text.RegularExpressions;

namespace Vantorix.Tests;

/// <summary>
/// What a player reads on an evening with others: screens, notices and toasts. It also contains what he gets and pays,
/// and what his friends read about him.
/// </summary>
sealed partial class OnlineJournal : IDisposable
{
    /// <summary>Shorter texts in a battle are units or parts of numbers.</summary>
    const int MinNoticeLetters = 3;

    readonly OnlineCommunity community;

    /// <summary>What each place showed last.</summary>
    readonly Dictionary<string, string[]> readings = [];
    string place = Place;
    int secondsInPlace;
    string notice = "";

    /// <summary>The last line with notices of a battle, or null if none has been added since the last action.</summary>
    string? battleNotices;

    public OnlineJournal(OnlineCommunity community)
    {
        this.community = community;
        // From now on, only what changes there is described.
        ReadScreen();
        Log.Written += AddToast;
    }

    public List<string> Lines { get; } = [];

    public void Dispose() => Log.Written -= AddToast;

    /// <summary>Names the screen, and how far the match is.</summary>
    static string Place =>
        string.Join(
            ' ',
            new object?[]
            {
                Scenes.ActiveName,
                PopupManager.Instance.OpenPopups.LastOrDefault()?.GetType().Name,
                MatchFlow.Current?.State.Phase,
                MatchFlow.Current?.Outcome,
                SurvivalRace.Current?.State.Phase,
            }.Where(static part => part != null)
        );

    [GeneratedRegex(@"\d[\d,.]*")]
    private static partial Regex Number();

    /// <summary>Adds an action with what the player has got and paid, and below it what he has read meanwhile.</summary>
    public void AddStep(string name, Action play)
    {
        int[] owned = OwnedItems.Count();
        int line = Lines.Count;
        play();
        Lines.Insert(line, $"=> {name}{OwnedItems.DescribeChange(owned)}");
    }

    /// <summary>Lets the next notices of a battle begin a line of their own.</summary>
    public void BeginPart() => battleNotices = null;

    /// <summary>After this, each screen is described in full once more.</summary>
    public void ForgetScreens() => readings.Clear();

    /// <summary>Toasts disappear before the screen is read.</summary>
    void AddToast(LogKind kind, string text)
    {
        const string Prefix = "Show Toast: ";
        if (text.StartsWith(Prefix, StringComparison.Ordinal))
            Lines.Add($"\"{text[Prefix.Length..].Replace(SavedValues.Folder, "")}\"");
    }

    /// <summary>Adds what others tell the player, and what they read about him.</summary>
    public void ReadNews()
    {
        ReadNotice();
        ReadStatus();
    }

    /// <summary>Adds a notice that slides in below the bar at the top, such as that of a friend.</summary>
    void ReadNotice()
    {
        IEnumerable<GameObject?> notices = GameObject
            .FindAll<TopBar>()
            .SelectMany(static bar =>
                (GameObject?[])
                    [bar.FriendNotice, bar.ChallengeNotice, bar.FreeRewardNotice, bar.SpinNotice, bar.AchievementNotice]
            );
        string now = string.Join(
            Record.Separator,
            notices.OfType<GameObject>().SelectMany(static shown => ScreenText.ReadRows(shown.Transform))
        );
        if (now != notice && now != "")
            Lines.Add($"Notice: {now}");
        notice = now;
    }

    /// <summary>Adds what the games of Carla, who follows Anna, and of Emma, whom Anna follows, receive about her.</summary>
    void ReadStatus()
    {
        foreach (string player in (string[])["Carla", "Emma"])
        {
            foreach (string text in community.Friends[player].TakeMessages())
            {
                if (JsonSerializer.Deserialize<SocialResult>(text)!.Code != SocialProtocol.FriendStatus)
                    continue;
                FriendStatusMessage status = JsonSerializer.Deserialize<FriendStatusMessage>(text)!;
                if (status.Id == "Anna")
                    Lines.Add($"{player} receives: Anna is {DescribeStatus(status)}");
            }
        }
    }

    static string DescribeStatus(FriendStatusMessage status)
    {
        if (status.IsInBattle)
            return "in a battle";
        return status.IsOnline ? "online" : "away";
    }

    /// <summary>Adds the place if it is new, and otherwise what has changed there. Call it every second.</summary>
    public void ReadChanges()
    {
        // A screen is only read once it has filled in its texts.
        const int SecondsUntilComplete = 3;
        secondsInPlace++;
        if (Place != place)
        {
            place = Place;
            Lines.Add($"-- {place}");
            secondsInPlace = 0;
        }
        else if (secondsInPlace == SecondsUntilComplete || BattleManager.IsPlaying)
        {
            ReadScreen();
        }
    }

    /// <summary>Adds what is new on the screen. During a battle, only words count, because numbers always change.</summary>
    public void ReadScreen()
    {
        string[] before = readings.GetValueOrDefault(place, []);
        if (!BattleManager.IsPlaying)
        {
            string[] now = ScreenText.Read();
            Lines.AddRange(now.Except(before));
            readings[place] = now;
            return;
        }
        string[] notices =
        [
            .. ScreenText
                .Read()
                .SelectMany(static row => row.Split(Record.Separator))
                .Select(static text => Number().Replace(text, "…"))
                .Where(static text => text.Count(char.IsLetter) >= MinNoticeLetters)
                .Except(before),
        ];
        if (notices.Length > 0)
            AddBattleNotices(string.Join(Record.Separator, notices));
        readings[place] = [.. before, .. notices];
    }

    /// <summary>Adds them to the last line if that has notices of the same battle, and room.</summary>
    void AddBattleNotices(string notices)
    {
        if (Lines[^1] == battleNotices && battleNotices.Length + notices.Length < ScreenText.MaxRowLength)
            Lines[^1] = battleNotices += Record.Separator + notices;
        else
            Lines.Add(battleNotices = notices);
    }
}
