using System.Globalization;
using System.Text.RegularExpressions;

namespace Vantorix.Tests;

/// <summary>
/// Describes what a player reads on the online screens, and what each button does there. Popups that a button opens are
/// visited like screens.
/// </summary>
/// <param name="begin">Begins another evening, on which nothing has happened yet.</param>
sealed partial class OnlineVisitor(Func<OnlineEvening> begin) : IDisposable
{
    /// <summary>How many buttons with the same text and position are pressed, such as those of the rows in a list.</summary>
    const int MaxEqualButtons = 2;

    /// <summary>The same for buttons that only have the same position and lead to the same place.</summary>
    const int MaxEqualPaths = 5;

    /// <summary>A screen or popup, or one of its tabs.</summary>
    /// <param name="Place">The popup, or the scene if there is none.</param>
    /// <param name="Clicks">The buttons that lead there from what <paramref name="Open"/> opens.</param>
    /// <param name="Tab">Written before each button of a tab.</param>
    sealed record Page(string Place, Action Open, string[] Clicks, string Tab, List<string> Lines)
    {
        /// <summary>Buttons that ask before they do something. The visitor says "no" at first.</summary>
        public List<string> Questions { get; } = [];
    }

    /// <summary>A button that was pressed.</summary>
    /// <param name="Name">See <see cref="GetName"/>.</param>
    /// <param name="Path">See <see cref="GetPath"/>.</param>
    /// <param name="Destination">The popup or scene that was open afterwards.</param>
    sealed record PressedButton(string Name, string Path, string Destination);

    /// <summary>What a click has done.</summary>
    /// <param name="Label">The text of the button, and the tab on which it is.</param>
    /// <param name="Gains">What the player has got and paid.</param>
    /// <param name="News">Texts that have appeared.</param>
    sealed record ClickResult(string Label, string Gains, List<string> News)
    {
        public bool IsEmpty => Gains == "" && News.Count == 0;
    }

    readonly ScriptedInput hand = new();

    /// <summary>The names of the buttons that were pressed, and the paths of text fields, each after its place.</summary>
    readonly HashSet<string> usedControls = [];
    readonly HashSet<string> knownPopups = [];

    /// <summary>What each place on the way to the current page showed.</summary>
    readonly Dictionary<string, string[]> readings = [];
    OnlineEvening? evening;

    public void Dispose()
    {
        Input.Source = null;
        evening?.Dispose();
    }

    void Begin()
    {
        evening?.Dispose();
        evening = begin();
        Input.Source = hand;
    }

    /// <summary>Visits a screen and all popups that can be reached from it.</summary>
    public IEnumerable<(string Name, List<string> Lines)> VisitScene(string scene) =>
        Visit(
            scene,
            () =>
            {
                // Unlike Scenes.Load, this also leaves a match.
                LoadingOverlay.LoadScene(scene);
                evening!.Run(2);
                // Some popups open by themselves.
                CloseAll();
            }
        );

    /// <summary>Visits a popup and all others that can be reached from it.</summary>
    public IEnumerable<(string Name, List<string> Lines)> VisitPopup(string name, Action open) =>
        Visit(
            name,
            () =>
            {
                open();
                evening!.Run(2);
            }
        );

    IEnumerable<(string Name, List<string> Lines)> Visit(string name, Action open)
    {
        Begin();
        Page first = new(name, open, [], "", []);
        List<Page> pages = [first];
        for (int i = 0; i < pages.Count; i++)
            pages.AddRange(PressAll(pages[i]));
        foreach (Page page in pages)
        {
            foreach (string button in page.Questions)
                SayYes(page, button);
        }
        ReadLater(first, "next day", TimeSpan.FromDays(1));
        ReadLater(first, "next month", TimeSpan.FromDays(31));
        return pages.DistinctBy(static page => page.Lines).Select(static page => (page.Place, page.Lines));
    }

    /// <summary>Adds what is new on the page after some time.</summary>
    void ReadLater(Page page, string name, TimeSpan time)
    {
        Enter(page);
        string[] before = ScreenText.Read();
        evening!.Skip(time);
        Enter(page);
        page.Lines.AddRange([$"=> {name}", .. ScreenText.Read().Except(before)]);
    }

    /// <summary>Presses all buttons of a page, and returns the pages that they open.</summary>
    List<Page> PressAll(Page page)
    {
        List<Page> found = [];
        if (!Enter(page))
            return found;
        if (page.Tab == "")
            page.Lines.AddRange(ScreenText.Read());
        HashSet<string> usedBefore = [.. usedControls];
        List<PressedButton> pressed = [];
        while (FindNext(page, usedBefore, pressed) is { } button)
        {
            string name = GetName(button);
            string path = GetPath(button.Transform);
            usedControls.Add(page.Place + name);
            string address = $"{name}#{1 + pressed.Count(other => other.Name == name)}";
            string data = SaveData.ToText();
            bool hasHadEffect = Press(page, address, isConfirmed: false, "", found);
            pressed.Add(new(name, path, ScreenVisitor.OpenPage));
            if (!hasHadEffect)
                continue;
            // What costs or brings something may not do so again.
            bool hasActed = SaveData.ToText() != data;
            if (!Enter(page))
                break;
            if (hasActed && FindButton(address) != null)
            {
                Press(page, address, isConfirmed: false, " again", found);
                Enter(page);
            }
        }
        SubmitTexts(page);
        return found;
    }

    /// <summary>Types a name into each field and presses Enter. There is a clan and a player of that name.</summary>
    void SubmitTexts(Page page)
    {
        for (int i = 0; i < Fields.Length; i++)
        {
            if (!usedControls.Add(page.Place + GetPath(Fields[i].Transform)))
                continue;
            foreach (string text in (string[])["Meteors", "Carla"])
            {
                string[] fresh = ScreenText.Read();
                Fields[i].Value = text;
                Fields[i].Submitted.Raise(text);
                evening!.Run(2);
                string[] added = [.. ScreenText.Read().Except(fresh)];
                if (added.Length > 0)
                    page.Lines.AddRange([$"=> {page.Tab}Enter {text}", .. added]);
                if (!Enter(page) || i >= Fields.Length)
                    return;
            }
        }
    }

    static InputField[] Fields => [.. GameObject.FindAll<InputField>().Where(static input => input.IsActiveAndEnabled)];

    /// <summary>Returns the next button to press, or null if there is none left.</summary>
    /// <param name="usedBefore">What was pressed on other tabs.</param>
    /// <param name="pressed">What was pressed on this page.</param>
    static Button? FindNext(Page page, HashSet<string> usedBefore, List<PressedButton> pressed)
    {
        Dictionary<string, int> counts = [];
        foreach (Button button in ScreenVisitor.Buttons)
        {
            string name = GetName(button);
            int number = counts[name] = counts.GetValueOrDefault(name) + 1;
            int pressedCount = pressed.Count(other => other.Name == name);
            if (
                button.Get<TooltipTarget>() != null
                || usedBefore.Contains(page.Place + name)
                || pressedCount >= MaxEqualButtons
                || number != pressedCount + 1
            )
                continue;
            string path = GetPath(button.Transform);
            int equalCount = pressed
                .Where(other => other.Path == path)
                .CountBy(static other => other.Destination)
                .Select(static destination => destination.Value)
                .DefaultIfEmpty(0)
                .Max();
            if (equalCount < MaxEqualPaths)
                return button;
        }
        return null;
    }

    /// <summary>Presses a button twice, and answers its question with "yes".</summary>
    void SayYes(Page page, string address)
    {
        if (!Enter(page) || FindButton(address) == null)
        {
            Begin();
            Enter(page);
        }
        if (FindButton(address) == null)
            return;
        Press(page, address, isConfirmed: true, ", yes", []);
        if (Enter(page) && FindButton(address) != null)
            Press(page, address, isConfirmed: true, ", yes again", []);
    }

    /// <summary>Presses a button, and adds what has happened to the lines. Returns false if nothing has.</summary>
    /// <param name="found">Receives the pages that the button opens.</param>
    bool Press(Page page, string address, bool isConfirmed, string remark, List<Page> found)
    {
        Button button = FindButton(address)!;
        string[] before = ScreenText.Read();
        string label = page.Tab + ScreenText.ReadRows(button.Transform).FirstOrDefault(button.GameObject.Name) + remark;
        int[] owned = OwnedItems.Count();
        List<string> news = Click(button, isConfirmed, out bool wasAsked);
        if (wasAsked && !isConfirmed && !page.Questions.Contains(address))
            page.Questions.Add(address);
        ClickResult result = new(label, OwnedItems.DescribeChange(owned), news);
        if (ScreenVisitor.OpenPage != page.Place)
        {
            AddDestination(page, address, result, found);
            return true;
        }
        bool canBeTab = remark == "" && result.IsEmpty;
        news.AddRange(ScreenText.Read().Except(before));
        if (result.IsEmpty)
            return false;
        page.Lines.AddRange([$"=> {label}{result.Gains}", .. news]);
        if (canBeTab && HasNewButtons(page.Place))
            found.Add(new(page.Place, page.Open, [.. page.Clicks, address], label + " ", page.Lines));
        return true;
    }

    /// <summary>Adds the popup or scene to which a button has led. An online popup is visited later.</summary>
    void AddDestination(Page page, string address, ClickResult result, List<Page> found)
    {
        string place = ScreenVisitor.OpenPage;
        // What was below a popup may have changed.
        if (readings.TryGetValue(place, out string[]? before))
            result.News.AddRange(ScreenText.Read().Except(before));
        string line = $"{Record.Separator}opens {place}";
        bool isNew = !page.Lines.Exists(other => other.EndsWith(line, StringComparison.Ordinal));
        if (isNew || !result.IsEmpty)
            page.Lines.AddRange([$"=> {result.Label}{result.Gains}{line}", .. result.News]);
        if (OnlinePopup().IsMatch(place) && knownPopups.Add(place))
            found.Add(new(place, page.Open, [.. page.Clicks, address], "", []));
    }

    /// <summary>Whether there are buttons that were not pressed yet, as after a click on a tab.</summary>
    bool HasNewButtons(string place) =>
        ScreenVisitor.Buttons.Any(button =>
            button.Get<TooltipTarget>() == null && !usedControls.Contains(place + GetName(button))
        );

    [GeneratedRegex(
        "^(Clan|Match|Mail|Write|Chat|PlayerCard|Friend|Invite|Member|ChooseEmblem|Blocked|Survival|Squad|Report|BossRush|AllTime).*Popup"
    )]
    private static partial Regex OnlinePopup();

    /// <summary>Returns the path of a control on its page, which is the same for all rows of a list.</summary>
    static string GetPath(Transform place) =>
        place.Parent == null
            ? place.GameObject.Name
            : GetPath(place.Parent) + "/" + place.GameObject.Name.TrimEnd("0123456789".ToCharArray());

    /// <summary>Returns the path of a button and its text, without numbers and marks.</summary>
    static string GetName(Button button) =>
        GetPath(button.Transform) + NoLetters().Replace(string.Concat(ScreenText.ReadRows(button.Transform)), "");

    [GeneratedRegex(@"\P{L}+")]
    private static partial Regex NoLetters();

    /// <param name="address">The name of a button, and its number among those of this name.</param>
    static Button? FindButton(string address)
    {
        string[] parts = address.Split('#');
        return ScreenVisitor
            .Buttons.Where(button => GetName(button) == parts[0])
            .ElementAtOrDefault(int.Parse(parts[1], CultureInfo.InvariantCulture) - 1);
    }

    /// <summary>Returns false if the page cannot be reached any more.</summary>
    bool Enter(Page page)
    {
        readings.Clear();
        CloseAll();
        GameRandom.Seed(1);
        page.Open();
        foreach (string click in page.Clicks)
        {
            readings[ScreenVisitor.OpenPage] = ScreenText.Read();
            if (FindButton(click) is not { } button)
                return false;
            button.Click();
            evening!.Run(1);
        }
        foreach (InputField field in Fields.Where(static field => field.Value == ""))
            field.Value = "Comet 7";
        return true;
    }

    void CloseAll()
    {
        ScreenVisitor.CloseRewards(evening!.Run);
        PopupManager.Instance.HideAllPopups();
        evening.Run(0.5f);
    }

    /// <summary>Presses a button, and returns the texts that appear and go by themselves.</summary>
    /// <param name="isConfirmed">The answer to all questions.</param>
    List<string> Click(Button button, bool isConfirmed, out bool wasAsked)
    {
        const int MaxMessages = 5;
        List<string> news = [];
        wasAsked = false;
        button.Click();
        // There is no window of which a screenshot could be taken.
        Graphics.ScreenshotPath = null;
        evening!.Run(0.5f);
        for (int i = 0; i < MaxMessages; i++)
        {
            if (PopupManager.Instance.OpenPopups.LastOrDefault() is ConfirmPopup question)
            {
                bool isQuestion = question.YesButton.GameObject.IsActive;
                wasAsked |= isQuestion;
                // The record shows a question only once.
                if (!isQuestion || !isConfirmed)
                    news.AddRange(ScreenText.ReadRows(question.Transform));
                (
                    isQuestion
                        ? isConfirmed
                            ? question.YesButton
                            : question.NoButton
                        : question.OkButton
                ).Click();
            }
            else if (ScreenVisitor.HasOpenRewards)
            {
                news.AddRange(ScreenVisitor.ReadRewards(evening.Run));
                RewardPopup.Instance.GoBack();
            }
            else
                break;
            evening.Run(0.5f);
        }
        if (ToastManager.Instance.IsToastNew)
            news.Add($"\"{ToastManager.Instance.MessageText.Value.Replace(SavedValues.Folder, "")}\"");
        evening.Run(1);
        return news;
    }
}
