namespace Vantorix.Tests;

/// <summary>
/// Clicks through the whole game as several typical players. What they read on each page, and what each click does, is
/// compared with a record.
/// </summary>
[Trait("Category", "Recorded")]
public sealed class RecordedScreenTests : GameTest
{
    readonly ScreenVisitor visitor = new(TestServer.RunSteadily);

    /// <summary>The lines of all players on a page, by its name.</summary>
    readonly Dictionary<string, List<string>> files = [];
    readonly HashSet<string> staleListeners = [];

    [Fact]
    public void Screens_look_as_recorded()
    {
        Array.ForEach(RecordedPlayer.All, VisitAllPages);
        Record record = new("screens");
        foreach ((string name, List<string> lines) in files)
            record.Add(name, lines);
        record.CheckLeftovers(files.Keys);
        record.AssertUnchanged();
        Assert.Empty(staleListeners);
    }

    void VisitAllPages(RecordedPlayer player)
    {
        Begin(player);
        HashSet<string> visited = [HiddenPages.ShopScene];
        bool isFirst = player == RecordedPlayer.All[0];
        VisitPages(
            player,
            [
                new("Home", OpenHome),
                .. HomeEntries
                    .All.Where(static way => way.IsAvailable)
                    .Select(way => new GamePage(null, visitor.GetScreen(way).Open)),
                .. isFirst ? HiddenPages.CreateAll() : [],
            ],
            visited
        );
        // No button has led to the others.
        if (isFirst)
            VisitPages(
                player,
                [.. visitor.FindPopups(maxArguments: 2).Select(static popup => new GamePage(popup.Name, popup.Open))],
                visited
            );
    }

    /// <summary>Describes the pages and all others to which their buttons lead.</summary>
    void VisitPages(RecordedPlayer player, GamePage[] firstPages, HashSet<string> visited)
    {
        Queue<GamePage> pages = new(firstPages);
        while (pages.TryDequeue(out GamePage? page))
        {
            if (page.Name != null && visited.Contains(page.Name))
                continue;
            Begin(player);
            // Gifts for a new player would cover the other pages.
            if (page.Name != "Home")
                visitor.Enter(OpenHome);
            List<string> lines = page.Describe(visitor, visited);
            staleListeners.UnionWith(StaleListeners.Find());
            if (lines.Count == 0)
                continue;
            visited.Add(page.Name!);
            page.Neighbours.ForEach(pages.Enqueue);
            AddToFile(page.Name!, player, lines);
        }
    }

    void Begin(RecordedPlayer player)
    {
        Record.BeginGame(player.Level, player.Now);
        visitor.Begin();
        SessionNotices.HomeVisitCount = 1;
        HomeScreen.BeginDayIfNew(isOnHomeScreen: false);
        UnclaimedRewards.TakeDailyGift();
        MatchRecords.MarkPlayed();
        ScreenVisitor.StartEvents(player.Now);
        player.Prepare();
    }

    static void OpenHome() => Scenes.Load("Home");

    /// <summary>
    /// Adds the lines that the file does not contain yet. The number of all lines shows whether any of them are missing.
    /// </summary>
    /// <param name="name">Several pages share a file if their names differ only after a comma.</param>
    void AddToFile(string name, RecordedPlayer player, List<string> lines)
    {
        string fileName = name.Split(',')[0];
        if (!files.TryGetValue(fileName, out List<string>? file))
            files[fileName] = file = [];
        string[] added = [.. lines.Except(file)];
        file.Add($"{player.Name}{name[fileName.Length..]}: {lines.Count} lines");
        file.AddRange(added);
    }
}
