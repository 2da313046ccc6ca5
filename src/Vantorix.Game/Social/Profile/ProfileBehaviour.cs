namespace Vantorix.Game;

/// <summary>
/// Where a player taps on another one. The server's operator can disable player cards in some of these places.
/// </summary>
public enum MeetingPlace
{
    Anywhere,
    Match,
    OwnClan,
    OtherClan,
}

/// <summary>Requests the public profile of a player, to show it as a card.</summary>
public sealed class ProfileBehaviour : RequestBehaviour<GetUserScoreRequest, GetUserScoreResponse>
{
    public void RequestData(string userId, Action<GetUserScoreResponse?> done) =>
        SendRequest(new() { id = userId, myId = GAMESTATE.user_id }, done);

    static bool IsDisabled(MeetingPlace place, ProfileCacheConfig config) =>
        config.hAllPL
        || place switch
        {
            MeetingPlace.Match => config.hPvpPL,
            MeetingPlace.OwnClan => config.hClanIPL,
            MeetingPlace.OtherClan => config.hClanEPL,
            _ => false,
        };

    /// <summary>Opens a player's card. All screens use this for taps on players.</summary>
    public static void Visit(string userId, MeetingPlace place = MeetingPlace.Anywhere)
    {
        SoundManager.PlayClick();
        if (userId == GAMESTATE.user_id)
        {
            PopupManager.Instance.Show_Profile(OwnProfile.Create(), null, true);
            return;
        }
        if (IsDisabled(place, UpdateProfileBehaviour.config))
        {
            ToastManager.instance.Show(Localize("closed_cards"));
            return;
        }
        UIWaiting.Instance.Show();
        GameRequests.mProfileBehaviour.RequestData(
            userId,
            static reply =>
            {
                if (reply is { status: ReplyStatus.Ok, user: { } found })
                    UIWaiting.Instance.Hide(() =>
                        PopupManager.Instance.Show_Profile(
                            GameRequests.ConvertToUser(found),
                            null,
                            false,
                            reply.rankGlobal,
                            reply.rankCountry
                        )
                    );
                else
                    UIWaiting.Instance.Hide(static () => ToastManager.instance.Show(Localize("profile_unknown")));
            }
        );
    }
}

public partial class GameRequests
{
    public static ProfileBehaviour mProfileBehaviour => Sender<ProfileBehaviour>();
}

public partial class PopupManager
{
    /// <summary>
    /// Shows a player's card. Without <paramref name="avatar"/>, it shows the avatar that the player has chosen.
    /// </summary>
    public void Show_Profile(
        User user,
        Sprite? avatar,
        bool isUser,
        string rankGlobal = "--",
        string rankCountry = "--"
    ) =>
        UIPlayerCard.Instance.Show(
            user,
            avatar ?? Avatars.Picture(isUser ? Avatars.Own : user.offlineAvatar),
            isUser,
            rankGlobal,
            rankCountry
        );
}

/// <summary>Makes rows in lists open a player's card.</summary>
static class PlayerRow
{
    /// <summary>Makes a tap on the row open that player's card. Without an id, a tap does nothing.</summary>
    public static void OpenOnTap(this Component row, string userId, MeetingPlace place = MeetingPlace.Anywhere) =>
        row.OpenOnTap(userId == "" ? null : () => ProfileBehaviour.Visit(userId, place));

    public static void OpenOnTap(this Component row, Action? open)
    {
        Button button = row.GameObject.GetOrAdd<Button>();
        // Disable the button instead of making it non-interactable, which would grey it out.
        button.Enabled = open != null;
        button.PressedScale = 0.98f;
        button.OnClick.Set(open ?? (static () => { }));
        if (row.Get<Image>() is { } back)
            back.TakesTaps = open != null;
    }
}
