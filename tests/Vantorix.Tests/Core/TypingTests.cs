namespace Vantorix.Tests;

public class TypingTests : GameTest
{
    readonly ScriptedInput hand = new();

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
        List<string> deaf = [];
        foreach ((string place, int number) in InputFieldsIn("Popups").Concat(InputFieldsIn("Scenes")))
        {
            bool isPopup = place.StartsWith("Popups", StringComparison.Ordinal);
            GameObject home = Templates.Create(place, parent: isPopup ? PopupManager.Instance.PopupParent : null);
            home.Get<BasePopup>()?.ShowOnTop();
            InputField line = Open(home, number);
            string Words() => string.Join('|', home.GetAllInChildren<InputField>().Select(static line => line.Value));
            void Type(string letter, string after)
            {
                hand.Type(letter);
                hand.RunSteps();
                if (
                    InputField.Focused is not { } heard
                    || !heard.Transform.IsPartOf(home.Transform)
                    || !heard.Value.EndsWith(letter, StringComparison.Ordinal)
                )
                    deaf.Add($"{place}, {line.GameObject.Name}: after {after}");
            }
            if (!isPopup)
            {
                // Without a server, the screen may hide the part that contains the field.
                line.Transform.SetParent(home.Transform);
                line.Get<UIRect>()!.Stretch(top: 100);
            }
            Run(1);
            Type("0", "it has opened");
            for (int i = 0; i < 2; i++)
            {
                hand.Click(new Vector2(360, 1276));
                Type("1", "a click beside it");
            }
            hand.Click(new Vector2(360, 1276));
            hand.RunSteps();
            ConfirmPopup.Instance.Show("Above");
            Run(1);
            PressKey(Key.Enter);
            if (ConfirmPopup.HasInstance)
                deaf.Add($"{place}, {line.GameObject.Name}: Enter does not reach the dialog above it");
            Type("3", "another popup");
            PressKey(Key.Enter);
            if (home.Exists())
                Type("4", "Enter");
            // A field of a scene keeps the focus. Unless there is something to undo, Escape leads out of the scene.
            bool IsEscapeNeeded() => isPopup ? home.Exists() : InputField.Focused is { IsUntouched: false };
            for (int i = 0; i < 3 && IsEscapeNeeded(); i++)
            {
                string words = Words();
                PressKey(Key.Escape);
                if (isPopup && home.Exists() && words == Words())
                    deaf.Add($"{place}, {line.GameObject.Name}: Escape has no effect");
            }
            if (IsEscapeNeeded() || (isPopup && Input.IsTyping))
                deaf.Add($"{place}, {line.GameObject.Name}: after Escape");
            if (home.Exists())
                home.DestroyNow();
        }
        Assert.Empty(deaf);
    }
}
