namespace Vantorix.Tests;

public class TypingTests : GameTest
{
    readonly ScriptedInput hand = new();
    readonly List<string> mistakes = [];

    void PressKey(Key key)
    {
        hand.PressKey(key);
        hand.RunSteps();
        Run(1);
    }

    /// <summary>
    /// Returns all input fields in the templates of a folder: the template and the field's index in it.
    /// </summary>
    static IEnumerable<(string Place, int Number)> InputFieldsIn(string folder)
    {
        foreach (
            string place in Directory
                .EnumerateFiles(Path.Combine(Assets.DataFolder, folder), "*.xml")
                .Select(file => $"{folder}/{Path.GetFileNameWithoutExtension(file)}")
        )
        {
            GameObject made = Templates.Create(place, active: false);
            int count = made.GetAllInChildren<InputField>(inactive: true).Count;
            made.DestroyNow();
            for (int i = 0; i < count; i++)
                yield return (place, i);
        }
    }

    /// <summary>
    /// Activates an input field and its parents, as if the player had navigated to it. The first one must get the focus
    /// by itself.
    /// </summary>
    static InputField Open(GameObject home, int number)
    {
        Run(1);
        InputField line = home.GetAllInChildren<InputField>(inactive: true)[number];
        for (Transform at = line.Transform; at != home.Transform; at = at.Parent!)
            at.GameObject.SetActive(true);
        if (number > 0)
            line.Focus();
        return line;
    }

    [Fact]
    public void Every_input_field_receives_typed_text_until_Escape_closes_it()
    {
        ProgressStore.SetPlayerName("Anna");
        Input.Source = hand;
        GameObject keys = new("Keys");
        keys.Add<BackKey>();
        keys.Add<ContinueKey>();
        foreach ((string place, int number) in InputFieldsIn("Popups").Concat(InputFieldsIn("Scenes")))
        {
            bool isPopup = place.StartsWith("Popups", StringComparison.Ordinal);
            GameObject home = Templates.Create(place, parent: isPopup ? PopupManager.Instance.PopupParent : null);
            home.Get<BasePopup>()?.ShowOnTop();
            InputField field = Open(home, number);
            if (!isPopup)
            {
                // Without a server, the screen may hide the part that contains the field.
                field.Transform.SetParent(home.Transform);
                field.Get<UIRect>()!.Stretch(top: 100);
            }
            Run(1);
            mistakes.AddRange(
                TryToType(home).Concat(TryToClose(home, isPopup)).Select(mistake => $"{place}, {field.Name}: {mistake}")
            );
            if (home.Exists())
                home.DestroyNow();
        }
        Assert.Empty(mistakes);
    }

    /// <summary>Types something in each situation, and returns those in which the field does not receive it.</summary>
    IEnumerable<string> TryToType(GameObject home)
    {
        if (!Receives(home, "0"))
            yield return "deaf after it has opened";
        for (int i = 0; i < 2; i++)
        {
            ClickBesideField();
            if (!Receives(home, "1"))
                yield return "deaf after a click beside it";
        }
        ClickBesideField();
        hand.RunSteps();
        ConfirmPopup.Instance.Show("Above");
        Run(1);
        PressKey(Key.Enter);
        if (ConfirmPopup.HasInstance)
            yield return "Enter does not reach the dialog above it";
        if (!Receives(home, "3"))
            yield return "deaf after another popup";
        PressKey(Key.Enter);
        if (home.Exists() && !Receives(home, "4"))
            yield return "deaf after Enter";
    }

    void ClickBesideField() => hand.Click(new Vector2(360, 1276));

    bool Receives(GameObject home, string letter)
    {
        hand.Type(letter);
        hand.RunSteps();
        return InputField.Focused is { } focused
            && focused.Transform.IsPartOf(home.Transform)
            && focused.Value.EndsWith(letter, StringComparison.Ordinal);
    }

    /// <summary>Presses Escape until the popup is closed, or the field of a scene is as before.</summary>
    IEnumerable<string> TryToClose(GameObject home, bool isPopup)
    {
        for (int i = 0; i < 3 && IsEscapeNeeded(); i++)
        {
            string texts = ReadTexts();
            PressKey(Key.Escape);
            if (isPopup && home.Exists() && texts == ReadTexts())
                yield return "Escape has no effect";
        }
        if (IsEscapeNeeded() || (isPopup && Input.IsTyping))
            yield return "still open after Escape";

        // A field of a scene keeps the focus. Unless there is something to undo, Escape leads out of the scene.
        bool IsEscapeNeeded() => isPopup ? home.Exists() : InputField.Focused is { IsUntouched: false };

        string ReadTexts() => string.Join('|', home.GetAllInChildren<InputField>().Select(static field => field.Value));
    }
}
