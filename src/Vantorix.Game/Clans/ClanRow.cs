namespace Vantorix.Game;

/// <summary>What a button of a row says and does.</summary>
public sealed record ClanChoice(string Text, Action Do)
{
    /// <summary>It can't be done now; a press tells why.</summary>
    public bool IsDim { get; init; }
}

/// <summary>A clan, a member or a wish, with up to two things to do about it.</summary>
public sealed record ClanEntry(Sprite? Picture, string Name, string About, ClanChoice? First = null, ClanChoice? Second = null)
{
    /// <summary>The player's id: a press on the row shows his card.</summary>
    public string Player { get; init; } = "";
    public MeetingPlace Where { get; init; }

    /// <summary>What else a press on the row does.</summary>
    public Action? Open { get; init; }

    /// <summary>Done with.</summary>
    public bool IsFaded { get; init; }
}

public sealed class ClanRow : Component
{
    public Image picture = null!;
    public Text txtName = null!, txtAbout = null!;
    public Button btnFirst = null!, btnSecond = null!;

    public void Show(ClanEntry entry)
    {
        picture.Sprite = entry.Picture;
        this.ShowName(txtName, entry.Name);
        // What is too long for a line parts there.
        txtAbout.Value = entry.About.Replace(" · ", " · \u200B");
        if (entry.Open != null)
            this.LeadsTo(entry.Open);
        else
            this.LeadsTo(entry.Player, entry.Where);
        GameObject.GetOrAdd<CanvasGroup>().Alpha = entry.IsFaded ? 0.62f : 1;
        Show(btnFirst, entry.First, entry);
        Show(btnSecond, entry.Second, entry);
        float taken = 108 + (entry.Second != null ? 302 : entry.First != null ? 164 : 20);
        foreach (Text text in (Text[])[txtName, txtAbout])
            text.Rect.SizeDelta = new Vector2(-taken, text.Rect.SizeDelta.Y);
    }

    /// <summary>The last choice on any row.</summary>
    static (string Name, string Text) pressed;

    static void Show(Button button, ClanChoice? choice, ClanEntry about)
    {
        button.GameObject.SetActive(choice != null);
        if (choice == null)
            return;
        button.Dim(choice.IsDim);
        button.Subject = $"{about.Name} {about.About}";
        // What takes back what the last press has sent waits until the presses pause.
        button.Stake = pressed.Name == about.Name && pressed.Text != choice.Text ? choice.Text : "";
        button.Transform.Find("Words")!.GameObject.Get<Text>()!.Value = Say(choice.Text);
        button.OnClick.Set(() =>
        {
            SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
            pressed = (about.Name, choice.Text);
            choice.Do();
        });
    }
}
