namespace Vantorix.Tests;

public class TypingTests
{
    readonly ScriptedInput hand = new();

    void Strike(Key key)
    {
        hand.Strike(key);
        hand.Play();
        TestShip.Run(1);
    }

    static List<InputField> LinesOf(string popup)
    {
        GameObject made = Templates.Create(popup, active: false);
        List<InputField> lines = made.GetAllInChildren<InputField>(inactive: true);
        made.DestroyNow();
        return lines;
    }

    /// <summary>As if the player had come to that line, wherever in the popup it is.</summary>
    static (BasePopup Popup, InputField Line) Open(string name, int number)
    {
        BasePopup popup = Templates.Create(name, parent: PopupManager.Instance.parent).Get<BasePopup>()!;
        popup.Show(null, true, null);
        TestShip.Run(1);
        InputField line = popup.GetAllInChildren<InputField>(inactive: true)[number];
        for (Transform at = line.Transform; at != popup.Transform; at = at.Parent!)
            at.GameObject.SetActive(true);
        line.Focus();
        return (popup, line);
    }

    [Fact]
    public void Whatever_one_types_in_a_popup_is_heard_and_Escape_leads_out_of_it()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        SyncDataUtil.SetNameUser("Anna");
        Input.Backend = hand;
        GameObject keys = new("Keys");
        keys.Add<BackKey>();
        keys.Add<GoOnKey>();
        List<string> deaf = [];
        foreach (string name in Directory.EnumerateFiles(Path.Combine(Assets.Root, "PopUps"), "*.xml").Select(static file => "PopUps/" + Path.GetFileNameWithoutExtension(file)))
        {
            for (int i = 0; i < LinesOf(name).Count; i++)
            {
                (BasePopup popup, InputField line) = Open(name, i);
                void Type(string letter, string after)
                {
                    hand.Type(letter);
                    hand.Play();
                    if (InputField.Focused is not { } heard || !heard.Transform.IsBelow(popup.Transform) || !heard.Value.EndsWith(letter, StringComparison.Ordinal))
                        deaf.Add($"{name}, {line.GameObject.Name}: after {after}");
                }
                hand.Tap(new Vector2(360, 1276));
                Type("1", "a click beside it");
                hand.Tap(new Vector2(360, 1276));
                Type("2", "a second one");
                hand.Tap(new Vector2(360, 1276));
                hand.Play();
                DialogConfirm.Instance.Show("Above");
                TestShip.Run(1);
                Strike(Key.Enter);
                if (DialogConfirm.hasInstance)
                    deaf.Add($"{name}, {line.GameObject.Name}: Enter is not for what lies over it");
                Type("3", "another popup");
                Strike(Key.Enter);
                if (popup.IsAlive())
                    Type("4", "Enter");
                for (int steps = 0; steps < 3; steps++)
                    Strike(Key.Escape);
                if (popup.IsAlive() || Input.IsTyping)
                    deaf.Add($"{name}, {line.GameObject.Name}: after Escape");
            }
        }
        Assert.Empty(deaf);
    }
}
