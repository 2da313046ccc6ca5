using System.Text.Json;

namespace Vantorix.Tests;

/// <summary>What a player does on an evening with others. In battles, a bot flies for him.</summary>
sealed class OnlineStory : IDisposable
{
    readonly ScriptedInput hand = new();
    readonly OnlineJournal journal;
    BotRun? run;

    public OnlineStory()
    {
        Community = new(Evening);
        Community.Create("Anna", hasGifts: false);
        Input.Source = hand;
        journal = new(Community);
        // The gifts of the first visit belong to no story.
        Do("", static () => Scenes.Load(MatchHub.Scene), 5);
        Lines.Clear();
    }

    public OnlineEvening Evening { get; } = new();
    public OnlineCommunity Community { get; }

    /// <summary>What the player has done, read, got and paid.</summary>
    public List<string> Lines => journal.Lines;

    /// <summary>Another player who takes part in the match.</summary>
    public MatchRival? Rival { get; set; }

    public void Dispose()
    {
        journal.Dispose();
        Input.Source = null;
        Evening.Dispose();
    }

    /// <summary>Closes the game, and opens it as another player.</summary>
    public void PlayAs(string player)
    {
        Lines.Add($"==== {player}");
        Community.Friends[player].Close();
        Evening.Play(player, OnlineCommunity.Level);
        Input.Source = hand;
        journal.ForgetScreens();
        Open("Home");
    }

    /// <summary>Does something, and describes what follows in the next seconds.</summary>
    public void Do(string name, Action action, int seconds = 3)
    {
        journal.AddStep(
            name,
            () =>
            {
                action();
                Run(seconds, static () => false);
            }
        );
        Assert.Empty(StaleListeners.Find());
    }

    /// <summary>Opens a scene without any popup.</summary>
    public void Open(string scene) =>
        Do(
            "open " + scene,
            () =>
            {
                PopupManager.Instance.HideAllPopups();
                Evening.Run(1);
                Scenes.Load(scene);
            },
            5
        );

    /// <summary>Opens a scene again after some time, and takes what is waiting there.</summary>
    public void OpenLater(string name, TimeSpan time, string scene)
    {
        Do(name, () => Evening.Skip(time));
        Open(scene);
        TryClick("Claim");
    }

    /// <summary>Opens a scene again on the next day and in the next month, and then all mail.</summary>
    public void OpenLater(string scene)
    {
        OpenLater("next day", TimeSpan.FromDays(1), scene);
        // It shows what was missed.
        Open("Home");
        OpenLater("next month", TimeSpan.FromDays(31), scene);
        ReadMail();
    }

    /// <summary>Opens all mail with items, and takes them.</summary>
    public void ReadMail()
    {
        Do("mail", static () => MailboxPopup.Instance.Show());
        while (TryClick("Open"))
            TryClick("Claim");
    }

    /// <summary>Clicks a button if there is one with this text in front. Returns whether there was.</summary>
    public bool TryClick(string text)
    {
        bool hasButton = FindButton(text) != null;
        if (hasButton)
            Click(text);
        return hasButton;
    }

    /// <summary>Clicks the first button whose text begins like this.</summary>
    public void Click(string text, int seconds = 3)
    {
        if (FindButton(text) == null)
        {
            // It may be covered by a popup that has opened by itself.
            PopupManager.Instance.HideAllPopups();
            Evening.Run(1);
        }
        Do($"[{text}]", FindButton(text)!.Click, seconds);
    }

    public void GoBack() => Do("back key", () => hand.PressKey(Key.Escape));

    /// <summary>Writes a text into all empty fields.</summary>
    public static void Type(string text)
    {
        foreach (InputField field in GameObject.FindAll<InputField>().Where(static field => field.Value == ""))
            field.Value = text;
    }

    /// <summary>Finds a button by the beginning of its text, or by its name if it only has a picture.</summary>
    static Button? FindButton(string text) =>
        Array.Find(
            ScreenVisitor.Buttons,
            button =>
                button.GameObject.Name == text
                || ScreenText
                    .ReadRows(button.Transform)
                    .Exists(row => row.StartsWith('[' + text, StringComparison.Ordinal))
        );

    /// <summary>Goes on until the battle has a result.</summary>
    public void Fly(Func<bool> isOver, int maxSeconds = 420) =>
        journal.AddStep(
            "battle",
            () =>
            {
                Run(maxSeconds, isOver);
                Run(8, static () => false);
            }
        );

    /// <summary>Clicks a button, and starts the battle with the suggested loadout if the button leads there.</summary>
    public void StartBattle(string button)
    {
        Click(button, 5);
        if (PopupManager.Instance.OpenPopups.LastOrDefault() is LoadoutPopup loadout)
            Do("start", () => loadout.StartButton.Click(), 10);
    }

    /// <summary>Lets another player join the match that both have agreed on, and returns its room.</summary>
    /// <param name="messageCode">The message that names the room.</param>
    public string AddRival(
        DirectConnections.Client player,
        int messageCode,
        double flightSeconds,
        bool wantsRematch = false
    )
    {
        string room = player
            .TakeMessages()
            .Select(static text => JsonSerializer.Deserialize<MatchInvitationMessage>(text)!)
            .Last(message => message.Code == messageCode)
            .RoomName;
        Rival = new(
            Evening.Connections.ConnectAs(RoomProtocol.Path, player.Sender.PlayerId),
            secondsPerWave: 12,
            flightSeconds
        )
        {
            WantsRematch = wantsRematch,
        };
        Rival.Join(room);
        return room;
    }

    public void FlyBattle() => Fly(static () => BattleManager.HasInstance && BattleManager.HasEnded);

    public void FlyMatch() => Fly(static () => MatchFlow.Current?.Outcome != null);

    /// <summary>Closes the result, and looks at the match in the player's history.</summary>
    public void LeaveMatch()
    {
        Click("Back", 5);
        ReadHistory();
    }

    /// <summary>Plays, and adds all quests and achievements that this has brought forward.</summary>
    public void CountQuests(Action play)
    {
        string[] before = QuestProgress.Read(Evening.Run);
        play();
        string[] after = QuestProgress.Read(Evening.Run);
        Lines.Add(string.Join(Record.Separator, ["Quests", .. after.Except(before)]));
    }

    public void ReadHistory() =>
        Do(
            "history",
            static () => MatchHistoryPopup.RequestAndShow(new() { Id = CurrentPlayer.PlayerId, Name = "Anna" })
        );

    void Run(int maxSeconds, Func<bool> isOver)
    {
        journal.BeginPart();
        for (int second = 0; second < maxSeconds && !isOver(); second++)
        {
            // A single random number more or less only matters until the next second.
            GameRandom.Seed(second);
            Evening.Run(1);
            if (Rival?.Act() is { Length: > 0 } news)
                Lines.Add($"{Rival.Name} receives: " + string.Join(Record.Separator, news));
            journal.ReadNews();
            LetBotFly();
            TakeRewards();
            journal.ReadChanges();
        }
        journal.ReadScreen();
    }

    void TakeRewards()
    {
        while (ScreenVisitor.HasOpenRewards)
        {
            Lines.AddRange(ScreenVisitor.ReadRewards(Evening.Run));
            RewardPopup.Instance.GoBack();
            Evening.Run(2);
        }
    }

    void LetBotFly()
    {
        if (!BattleManager.HasInstance || run.Exists())
            return;
        PlayerBot.SetEnabled(true).Skill = BotSkill.Mediocre;
        run = new GameObject("BotRun").Add<BotRun>();
        run.IsPartOfSession = true;
        run.MaxRevives = 0;
    }
}
