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

    /// <summary>The same for buttons that only have the same position and effect.</summary>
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

    readonly ScriptedInput hand = new();

    /// <summary>The kinds of buttons that were pressed, each with its place.</summary>
    readonly HashSet<string> pressedKinds = [];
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
        HashSet<string> earlierKinds = [.. pressedKinds];
        List<(string Kind, string Path, string Place)> pressed = [];
        while (FindNext(page, earlierKinds, pressed) is { } button)
        {
            string kind = GetKind(button);
            string path = GetPath(button.Transform);
            pressedKinds.Add(page.Place + kind);
            string address = $"{kind}#{1 + pressed.Count(other => other.Kind == kind)}";
            string data = SaveData.ToText();
            bool hasHadEffect = Press(page, address, isConfirmed: false, "", found);
            pressed.Add((kind, path, GetPlace()));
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
            if (!pressedKinds.Add(page.Place + GetPath(Fields[i].Transform)))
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
    /// <param name="earlierKinds">What was pressed on other tabs.</param>
    /// <param name="pressed">What was pressed on this page, and where it led.</param>
    static Button? FindNext(
        Page page,
        HashSet<string> earlierKinds,
        List<(string Kind, string Path, string Place)> pressed
    )
    {
        Dictionary<string, int> counts = [];
        foreach (Button button in ScreenVisitor.Buttons)
        {
            string kind = GetKind(button);
            int number = counts[kind] = counts.GetValueOrDefault(kind) + 1;
            int pressedCount = pressed.Count(other => other.Kind == kind);
            if (
                button.Get<TooltipTarget>() != null
                || earlierKinds.Contains(page.Place + kind)
                || pressedCount >= MaxEqualButtons
                || number != pressedCount + 1
            )
                continue;
            string path = GetPath(button.Transform);
            int equalPlaces = pressed
                .Where(other => other.Path == path)
                .GroupBy(static other => other.Place)
                .Select(static group => group.Count())
                .DefaultIfEmpty(0)
                .Max();
            if (equalPlaces < MaxEqualPaths)
                return button;
        }
        return null;
    }

    /// <summary>Presses a button twice, and answers its question with "yes".</summary>
    void SayYes(Page page, string path)
    {
        if (!Enter(page) || FindButton(path) == null)
        {
            Begin();
            Enter(page);
        }
        if (FindButton(path) == null)
            return;
        Press(page, path, isConfirmed: true, ", yes", []);
        if (Enter(page) && FindButton(path) != null)
            Press(page, path, isConfirmed: true, ", yes again", []);
    }

    /// <summary>Presses a button, and adds what has happened to the lines. Returns false if nothing has.</summary>
    /// <param name="found">Receives the pages that the button opens.</param>
    bool Press(Page page, string path, bool isConfirmed, string remark, List<Page> found)
    {
        Button button = FindButton(path)!;
        string[] fresh = ScreenText.Read();
        string label = page.Tab + ScreenText.ReadRows(button.Transform).FirstOrDefault(button.GameObject.Name) + remark;
        int[] owned = OwnedItems.Count();
        List<string> news = Click(button, isConfirmed, out bool wasAsked);
        if (wasAsked && !isConfirmed && !page.Questions.Contains(path))
            page.Questions.Add(path);
        string place = GetPlace();
        string gains = OwnedItems.DescribeChange(owned);
        if (place != page.Place)
        {
            // What was below a popup may have changed.
            if (readings.TryGetValue(place, out string[]? before))
                news.AddRange(ScreenText.Read().Except(before));
            string line = $"{Record.Separator}opens {place}";
            bool isNew = !page.Lines.Exists(other => other.EndsWith(line, StringComparison.Ordinal));
            if (isNew || news.Count > 0 || gains != "")
                page.Lines.AddRange([$"=> {label}{gains}{line}", .. news]);
            if (OnlinePopup().IsMatch(place) && knownPopups.Add(place))
                found.Add(new(place, page.Open, [.. page.Clicks, path], "", []));
            return true;
        }
        string[] added = [.. news, .. ScreenText.Read().Except(fresh)];
        if (added.Length == 0 && gains == "")
            return false;
        page.Lines.AddRange([$"=> {label}{gains}", .. added]);
        bool hasNewButtons = ScreenVisitor.Buttons.Any(other =>
            other.Get<TooltipTarget>() == null && !pressedKinds.Contains(place + GetKind(other))
        );
        if (remark == "" && hasNewButtons && news.Count == 0 && gains == "")
            found.Add(new(place, page.Open, [.. page.Clicks, path], label + " ", page.Lines));
        return true;
    }

    [GeneratedRegex(
        "^(Clan|Match|Mail|Write|Chat|PlayerCard|Friend|Invite|Member|ChooseEmblem|Blocked|Survival|Squad|Report|BossRush|AllTime).*Popup"
    )]
    private static partial Regex OnlinePopup();

    static string GetPath(Transform place) =>
        place.Parent == null
            ? place.GameObject.Name
            : GetPath(place.Parent) + "/" + place.GameObject.Name.TrimEnd("0123456789".ToCharArray());

    /// <summary>Returns the path of a button and its text, without numbers and marks.</summary>
    static string GetKind(Button button) =>
        GetPath(button.Transform) + NoLetters().Replace(string.Concat(ScreenText.ReadRows(button.Transform)), "");

    [GeneratedRegex(@"\P{L}+")]
    private static partial Regex NoLetters();

    /// <summary>Names the popup in front, or else the scene.</summary>
    static string GetPlace() => PopupManager.Instance.OpenPopups.LastOrDefault()?.GetType().Name ?? Scenes.ActiveName;

    /// <param name="address">The kind of a button, and its number among those of this kind.</param>
    static Button? FindButton(string address)
    {
        string[] parts = address.Split('#');
        return ScreenVisitor
            .Buttons.Where(button => GetKind(button) == parts[0])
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
            readings[GetPlace()] = ScreenText.Read();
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
        while (RewardPopup.HasInstance && RewardPopup.Instance.IsOpen)
        {
            RewardPopup.Instance.GoBack();
            evening!.Run(0.2f);
        }
        PopupManager.Instance.HideAllPopups();
        evening!.Run(0.5f);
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
            else if (RewardPopup.HasInstance && RewardPopup.Instance.IsOpen)
            {
                // The amounts count up.
                evening.Run(3);
                news.AddRange(ScreenText.ReadRows(RewardPopup.Instance.Transform));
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
