namespace Vantorix.Tests;

/// <summary>What works once must work again, without the screen being reopened.</summary>
public sealed class SecondUseTests : GameTest
{
    /// <summary>The longest wheels and other animations end within this time.</summary>
    const float AnimationSeconds = 8;

    readonly ScreenVisitor visitor = new(TestServer.RunSteadily);
    readonly List<string> mistakes = [];

    void Begin()
    {
        Record.BeginGame(60);
        visitor.Begin();
        ScreenVisitor.StartEvents(Record.Noon);
        ScreenVisitor.MakeRich();
    }

    [Fact]
    [Trait("Category", "Slow")]
    public void Buttons_that_buy_or_claim_something_work_again_without_reopening_the_screen()
    {
        int usedButtons = 0;
        Begin();
        foreach ((string place, Action open) in visitor.AllPlaces.ToArray())
        {
            // Its buttons would quit the game.
            if (place == nameof(SettingsPopup))
                continue;
            Begin();
            visitor.Enter(open);
            visitor.Enter(open);
            for (int i = 0; i < ScreenVisitor.Buttons.Length && IsOpen(); i++)
            {
                string path = ScreenVisitor.Buttons[i].Transform.GetPath();
                // The rows of a list change places.
                if (ScreenVisitor.Buttons.Count(button => button.Transform.GetPath() == path) > 1)
                    continue;
                string scene = Scenes.ActiveName;
                if (Acts(path) && Scenes.ActiveName == scene)
                {
                    usedButtons++;
                    bool worksAgain = ActsAgain(path);
                    visitor.Enter(open);
                    if (!worksAgain && Acts(path))
                        mistakes.Add($"{place}: {path}");
                }
                visitor.Enter(open);
            }
        }
        Assert.NotEqual(0, usedButtons);
        Assert.True(mistakes.Count == 0, string.Join('\n', mistakes));

        // Some popups only open in certain situations, or until their only offer has been bought.
        static bool IsOpen() => Scenes.ActiveName != "Home" || PopupManager.Instance.OpenPopups.Count > 0;
    }

    bool ActsAgain(string path)
    {
        TestServer.RunSteadily(AnimationSeconds);
        if (Acts(path))
            return true;
        // The result of the first time may cover the button.
        visitor.GoBack();
        return Acts(path);
    }

    /// <summary>Presses a button if there is one, and returns whether the player has got or paid something.</summary>
    bool Acts(string path)
    {
        int changes = ScreenVisitor.LastLogNumber;
        if (Array.Find(ScreenVisitor.Buttons, button => button.Transform.GetPath() == path) is { } button)
            visitor.Press(button);
        return ScreenVisitor.LastLogNumber != changes;
    }

    [Fact]
    public void Introductions_and_gifts_of_a_screen_do_not_appear_again_and_again()
    {
        const int Visits = 4;
        Begin();
        (string Place, Action Open)[] places = [.. visitor.AllPlaces];
        for (int visit = 0; visit < Visits; visit++)
        {
            foreach ((string place, Action open) in places)
            {
                visitor.Enter(open);
                TestServer.RunSteadily(2);
                // Popups open above the home screen.
                int expected = Scenes.ActiveName == "Home" ? 1 : 0;
                string[] popups = [.. PopupManager.Instance.OpenPopups.Select(static popup => popup.GetType().Name)];
                if (visit == Visits - 1 && popups.Length > expected)
                    mistakes.Add($"{place}: {string.Join(", ", popups)}");
            }
        }
        Assert.True(mistakes.Count == 0, string.Join('\n', mistakes));
    }
}
