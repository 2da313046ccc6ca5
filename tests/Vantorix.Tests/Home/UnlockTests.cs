/*
 * Compares the level named in a lock message with the level at which the place really opens. Every
 * place is reduced to a function that clicks it and returns the message, or null if none appears.
 * The test reads the promised level from that message at level 1, then starts a new game just
 * below the promised level and another one at it. Places without a promise are collected and
 * compared with a fixed list.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Vantorix.Tests;

/// <summary>Clicks on everything that a campaign level unlocks, before and after that level is reached.</summary>
public sealed class UnlockTests : GameTest
{
    /// <param name="GetLockText">Does what a click does, and returns what the player is told; null if it opens.</param>
    sealed record Place(string Name, Func<string?> GetLockText);

    /// <summary>
    /// The functions only describe the clicks. They run later, after the test has begun a game at
    /// the level in question, so they must look up screens and popups anew each time.
    /// </summary>
    static IEnumerable<Place> Places =>
        [
            .. HomeEntries.All.Select(static way => new Place(way.Name, () => Click(way.Open))),
            .. EventListEntry.All.Select(static way => new Place(way.TitleKey, () => ClickEvent(way.TitleKey))),
            .. Enum.GetValues<QuestPlace>().Select(static way => new Place($"Quest: {way}", () => ClickQuest(way))),
            .. Planet.All.Select(static planet => new Place($"Planet {planet.Number}", () => planet.Obstacle)),
            .. from kind in Enum.GetValues<MissionKind>()
            from number in Enumerable.Range(1, Mission.ShipCount)
            select new Place($"{kind} mission {number}", () => new Mission(kind, number).Obstacle),
            new("Endless mode", static () => ClickOnMap(static map => map.ClickEndless())),
            new("Bosses", static () => ClickOnMap(static map => map.ClickBoss())),
            new("Modes", static () => ClickOnMap(static map => map.ClickModes())),
        ];

    /// <summary>Places that no campaign level locks.</summary>
    static readonly string[] OpenFromStart =
    [
        "IdleGold",
        "Notice",
        "Hangar",
        "DailyGift",
        "Cards",
        "gift_boxes",
        "anniversary",
        "crystal_week",
        "spin_event_title",
        "world_boss",
        "Quest: None",
        "Quest: Campaign",
        "Quest: Boss",
        "Quest: Upgrade",
        "Quest: Drones",
        "Quest: Shop",
        "Quest: GoldShop",
        "Quest: FreeRewards",
        "Quest: FreeEnergy",
        "Quest: Home",
    ];

    static string? Click(Action click)
    {
        // A toast is the sign of a locked place; without an active one the click counts as having
        // opened something.
        click();
        GameObject toast = ToastManager.Instance.ToastPanel;
        return toast.IsActive ? ToastManager.Instance.MessageText.Value : null;
    }

    static string? ClickEvent(string title)
    {
        EventListPopup.Instance.Show();
        // The rows are searched after a frame has passed since the list was shown.
        World.RunFrame();
        EventRow? row = GameObject.FindAll<EventRow>().FirstOrDefault(row => row.TitleText.Key == title);
        // A missing row gives null like an open one. Below the promised level that still fails the
        // test, because the expected message is absent.
        return row == null ? null : Click(row.Button.Click);
    }

    static string? ClickQuest(QuestPlace place)
    {
        // The entry has no click action of its own, so any action found afterwards was put there
        // by the lock check. Without one, nothing is clicked and no toast appears.
        TaskEntry entry = new("", Progress: 0, Target: 1, TaskState.Open, Prizes: [], OnClick: null);
        return Click(() => QuestDestinations.LockIfNeeded(entry, place).OnClick?.Invoke());
    }

    static string? ClickOnMap(Action<CampaignMap> click)
    {
        Scenes.Load("CampaignMap");
        World.RunFrame();
        return Click(() => click(GameObject.FindFirst<CampaignMap>()!));
    }

    /// <summary>Returns the campaign level from which on the place is open according to the message.</summary>
    static int? FindPromisedLevel(string? text)
    {
        // Takes the first run of digits; a text without digits yields an empty match, which does
        // not parse.
        if (
            text == null
            || !int.TryParse(Regex.Match(text, @"\d+").Value, CultureInfo.InvariantCulture, out int number)
        )
            return null;
        // The message is built again from the number and must match as a whole, so a number in
        // some other message is not mistaken for a level. A required level of 10 gives 10, while
        // having to pass level 9 first gives 10 as well.
        if (text == Localizer.Localize(LocalizationKey.msg_require_level, number))
            return number;
        return text == Localizer.Localize(LocalizationKey.msg_pass_x_lv_campaign_first, number) ? number + 1 : null;
    }

    [Fact]
    public void Places_open_at_exactly_the_level_that_the_player_is_told_while_they_are_locked()
    {
        List<string> wrong = [];
        List<string> alwaysOpen = [];
        foreach (Place place in Places)
        {
            if (FindPromisedLevel(GetLockTextAt(1)) is not { } level)
            {
                alwaysOpen.Add(place.Name);
                continue;
            }
            // For a promise of 12, level 11 must still promise 12, and level 12 must not promise
            // any level. A message without a level is accepted there, since something else than
            // the campaign may stop the player.
            if (FindPromisedLevel(GetLockTextAt(level - 1)) != level)
                wrong.Add($"{place.Name} is open before level {level}");
            if (GetLockTextAt(level) is { } text && FindPromisedLevel(text) != null)
                wrong.Add($"{place.Name} is locked at level {level}: {text}");

            string? GetLockTextAt(int campaignLevel)
            {
                BeginAt(campaignLevel);
                return place.GetLockText();
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
        // The order counts too: the list must name the places in the order in which they are
        // enumerated.
        Assert.Equal(OpenFromStart, alwaysOpen);
    }

    /// <summary>Nothing but the campaign level must lock a place.</summary>
    static void BeginAt(int campaignLevel)
    {
        Record.BeginGame(level: 0);
        ScreenVisitor.StartEvents(Record.Noon);
        ProtectedData.Set(SaveKeys.PlanetLevel, int.MaxValue);
        ProtectedData.Set(SaveKeys.CampaignLevel, campaignLevel);
    }
}
