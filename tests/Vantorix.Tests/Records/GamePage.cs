using System.Text.RegularExpressions;

namespace Vantorix.Tests;

/// <summary>A screen or a popup, which is described by pressing all its buttons.</summary>
/// <param name="name">Name of the popup's class or of the scene; null if it is not known before the page opens.</param>
/// <param name="open">Opens the page, whatever is open now.</param>
/// <param name="title">Replaces the name of a scene that has several pages.</param>
sealed class GamePage(string? name, Action open, string? title = null)
{
    /// <summary>A popup with a longer text is a page of its own. A shorter one is described where it opens.</summary>
    const int MaxNoticeLength = 150;

    readonly List<string> lines = [];

    /// <summary>Buttons that have been pressed, or will be. Those of a list count as one.</summary>
    readonly HashSet<string> knownButtons = [];

    /// <summary>The popup or scene that was open at first.</summary>
    string page = "";

    public string? Name { get; private set; } = title ?? name;

    /// <summary>The pages to which the buttons lead.</summary>
    public List<GamePage> Neighbours { get; } = [];

    /// <summary>
    /// Returns what the player reads on the page, and what is new there after each click on a button, on the next day,
    /// and was different on the first visit. Returns nothing if the page does not open, or if it is one of the others.
    /// </summary>
    public List<string> Describe(ScreenVisitor visitor, IReadOnlyCollection<string> others)
    {
        string[] first = Enter(visitor, open);
        string[] usual = Enter(visitor, open);
        page = ScreenVisitor.OpenPage;
        Name = title ?? page;
        if (others.Contains(Name))
            return [];
        lines.Add(ScreenText.DescribePictures());
        lines.AddRange(usual[..^1]);
        AddChange("first visit", usual, first);
        PressButtons(visitor, open, usual);
        string[] today = Enter(visitor, open);
        DateTime tomorrow = DeviceClock.SystemClock().AddDays(1);
        DeviceClock.SystemClock = () => tomorrow;
        AddChange("next day", today, Enter(visitor, open));
        return lines;
    }

    static string[] Enter(ScreenVisitor visitor, Action open)
    {
        visitor.Enter(open);
        return ReadPage();
    }

    /// <summary>Returns the rows of the page, and at last a checksum of its pictures.</summary>
    static string[] ReadPage() => [.. ScreenText.Read(), ScreenText.ComputeLook()];

    /// <summary>Presses the new buttons, and those that appear after a click on one of them, as on the next tab.</summary>
    /// <param name="reopen">Restores the page after a click.</param>
    void PressButtons(ScreenVisitor visitor, Action reopen, string[] rows)
    {
        string[] pressed = [.. knownButtons];
        knownButtons.UnionWith(ScreenVisitor.Buttons.Select(GetKind));
        for (int i = 0; i < ScreenVisitor.Buttons.Length; i++)
        {
            Button button = ScreenVisitor.Buttons[i];
            bool isElsewhere = Name != "Home" && button.GetInParent<TopBar>() != null;
            if (isElsewhere || button.Get<TooltipTarget>() != null || pressed.Contains(GetKind(button)))
                continue;
            string label = GetLabel(button);
            bool hasEnd = HasEnd(button);
            string path = button.Transform.GetPath();
            void Press() => ReopenAndClick(reopen, path, label);
            string data = SaveData.ToText();
            int[] owned = OwnedItems.Count();
            string scene = Scenes.ActiveName;
            string outcome = "";
            visitor.Press(
                button,
                () =>
                {
                    outcome = DescribeOutcome(scene, Press, visitor);
                    BuyOpenProduct();
                    if (ScreenVisitor.HasOpenRewards)
                        outcome += JoinAfterSeparators(ScreenVisitor.ReadRewards(TestServer.RunSteadily));
                }
            );
            // Numbers count up.
            TestServer.RunSteadily(1);
            bool isOpen = ScreenVisitor.OpenPage == page;
            string[] left = isOpen ? ReadPage() : rows;
            AddChange(label + outcome + OwnedItems.DescribeChange(owned), rows, left);
            if (isOpen && SaveData.ToText() == data)
            {
                if (left.SequenceEqual(rows))
                    continue;
                if (!ScreenVisitor.Buttons.Select(GetKind).All(knownButtons.Contains))
                    PressButtons(visitor, Press, left);
            }
            rows = Enter(visitor, reopen);
            // A popup does not open again if its only offer has been bought.
            if (ScreenVisitor.OpenPage != page)
                return;
            if (hasEnd)
            {
                PressToTheEnd(visitor, i, rows);
                rows = Enter(visitor, reopen);
            }
        }
    }

    /// <summary>Whether it is an arrow to the next item, or buys an offer that is sold out at some time.</summary>
    static bool HasEnd(Button button) =>
        button.GameObject.Name == "Next"
        || button.GetInParent<OfferCard>() is { PurchaseCountText.Value: not "" } offer && offer.Button == button
        || button.GetInParent<ProductCard>() is { PurchaseCountText.Value: not "" } product
            && product.BuyButton == button;

    /// <summary>Follows an arrow to the last item, or buys an offer until it is sold out.</summary>
    void PressToTheEnd(ScreenVisitor visitor, int index, string[] rows)
    {
        const int MaxClicks = 20;
        if (ScreenVisitor.Buttons.ElementAtOrDefault(index) is not { } button || !HasEnd(button))
            return;
        string label = GetLabel(button);
        string path = button.Transform.GetPath();
        string[] before = [];
        string[] now = rows;
        int clicks = 0;
        while (clicks < MaxClicks && !now.SequenceEqual(before))
        {
            // The buttons of some lists are created again after each purchase.
            if (!button.Exists())
                button = ScreenVisitor.Buttons.ElementAtOrDefault(index);
            if (button?.CanBeClicked(0) != true || button.Transform.GetPath() != path)
                break;
            visitor.Press(button, BuyOpenProduct);
            clicks++;
            before = now;
            now = ReadPage();
        }
        AddChange($"{label} x{clicks}", rows, now);
    }

    static void ReopenAndClick(Action reopen, string path, string label)
    {
        reopen();
        TestServer.RunSteadily(1);
        Button[] same = [.. ScreenVisitor.Buttons.Where(button => button.Transform.GetPath() == path)];
        (Array.Find(same, button => GetLabel(button) == label) ?? same.FirstOrDefault())?.Click();
    }

    static string GetKind(Button button) => Regex.Replace(button.Transform.GetPath(), @"\d+", "");

    static string GetLabel(Button button) =>
        ScreenText.ReadRows(button.Transform).FirstOrDefault($"[{button.GameObject.Name}]");

    /// <summary>Returns where a click has led, or what the game has answered.</summary>
    string DescribeOutcome(string scene, Action press, ScreenVisitor visitor)
    {
        if (Scenes.ActiveName != scene)
            return DescribeScene(press, visitor);
        if (ScreenVisitor.OpenPage != page)
        {
            string text = string.Join(Record.Separator, ScreenText.Read());
            return PopupManager.Instance.OpenPopups.Count > 0 && text.Length <= MaxNoticeLength
                ? Record.Separator + text
                : AddNeighbour(ScreenVisitor.OpenPage, press);
        }
        GameObject toast = ToastManager.Instance.ToastPanel;
        if (!toast.IsActive)
            return "";
        toast.SetActive(false);
        return Record.Separator + ToastManager.Instance.MessageText.Value;
    }

    /// <summary>
    /// Waits for the scene. If it is a battle, it also returns what the player reads at the beginning, and where he is
    /// after leaving it.
    /// </summary>
    string DescribeScene(Action press, ScreenVisitor visitor)
    {
        WaitForScene();
        if (!BattleManager.HasInstance)
            return AddNeighbour(Scenes.ActiveName, press);
        TestServer.RunSteadily(2);
        string[] texts = [$"begins {Scenes.ActiveName}", .. ScreenText.Read()];
        visitor.GoBack();
        PausePopup.Instance.ClickLeave();
        TestServer.RunSteadily(1);
        if (ConfirmPopup.HasInstance)
            ConfirmPopup.Instance.YesButton.Click();
        TestServer.RunSteadily(1);
        WaitForScene();
        return JoinAfterSeparators([.. texts, $"leads back to {ScreenVisitor.OpenPage}"]);
    }

    static string JoinAfterSeparators(IEnumerable<string> values) =>
        string.Concat(values.Select(static value => Record.Separator + value));

    static void WaitForScene()
    {
        const float MaxLoadingSeconds = 20;
        for (int i = 0; i < MaxLoadingSeconds && Scenes.ActiveName.StartsWith("Loading", StringComparison.Ordinal); i++)
            TestServer.RunSteadily(1);
    }

    /// <summary>Confirms a purchase, if the player has plenty of play money.</summary>
    static void BuyOpenProduct()
    {
        if (PlayMoney.Balance < RecordedPlayer.PlentyOfPlayMoney)
            return;
        Button? button = PopupManager.Instance.OpenPopups.LastOrDefault() switch
        {
            StorePurchasePopup popup => popup.BuyButton,
            PurchasePopup popup => popup.BuyButton,
            _ => null,
        };
        button?.Click();
        TestServer.RunSteadily(button == null ? 0 : 1);
    }

    string AddNeighbour(string neighbour, Action press)
    {
        Neighbours.Add(new(neighbour, press));
        return $"{Record.Separator}opens {neighbour}";
    }

    /// <summary>Lists new rows below what has led to them, or beside it if there is room.</summary>
    void AddChange(string reason, string[] before, string[] after)
    {
        IEnumerable<string> news = after.SelectMany(SplitButtons).Except(before.SelectMany(SplitButtons));
        string[] block = [$"=> {reason}", .. ScreenText.PackSingleValues(news)];
        bool hasResult = block.Length > 1 || reason.Contains(Record.Separator);
        if (hasResult)
            lines.AddRange(
                block.Sum(static row => row.Length) <= MaxNoticeLength ? [string.Join(Record.Separator, block)] : block
            );
    }

    /// <summary>Separates buttons that stand side by side, so that only those that have changed are listed.</summary>
    static string[] SplitButtons(string row) => row.Replace($"]{Record.Separator}[", "]\n[").Split('\n');
}
