namespace Vantorix.Game;

/// <summary>The popup with everything that a leader can do about a member.</summary>
public sealed class PopupConfigMembership : SingletonPopup<PopupConfigMembership>
{
    public Text txtName = null!;
    public Image avatar = null!;
    public Button[] buttons = [];
    public UIRect frame = null!;

    const float HeaderHeight = 224;
    const float RowHeight = 94;

    public void Show(MemberInfo member, IReadOnlyList<RowAction> choices)
    {
        (txtName.Value, avatar.Sprite) = (RankingRow.NameOf(member.name), Avatars.Picture(member.avaOff));
        frame.SizeDelta = frame.SizeDelta with { Y = HeaderHeight + RowHeight * choices.Count };
        for (int i = 0; i < buttons.Length; i++)
        {
            buttons[i].GameObject.SetActive(i < choices.Count);
            if (i >= choices.Count)
                continue;
            RowAction choice = choices[i];
            buttons[i].GameObject.Get<Text>()!.Key = choice.Text;
            buttons[i]
                .OnClick.Set(() =>
                {
                    SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
                    Hide(choice.Do);
                });
        }
        Show(null, true, null);
    }

    public void ClickClose()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
    }
}
