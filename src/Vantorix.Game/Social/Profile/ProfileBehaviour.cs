namespace Vantorix.Game;

/// <summary>Where somebody comes upon another player. The server's owner can close cards there that open elsewhere.</summary>
public enum MeetingPlace { Anywhere, Match, OwnClan, OtherClan }

/// <summary>Reads the public record of a player, for his card.</summary>
public sealed class ProfileBehaviour : RequestBehaviour<GetUserScoreRequest, GetUserScoreResponse>
{
    public void RequestData(string userId, Action<GetUserScoreResponse?> done) => Ask(new() { id = userId, myId = GAMESTATE.user_id }, done);

    static bool IsClosed(MeetingPlace place, ProfileCacheConfig config) => config.hAllPL || place switch
    {
        MeetingPlace.Match => config.hPvpPL,
        MeetingPlace.OwnClan => config.hClanIPL,
        MeetingPlace.OtherClan => config.hClanEPL,
        _ => false,
    };

    /// <summary>What a press on a player does, on every screen.</summary>
    public static void Visit(string userId, MeetingPlace place = MeetingPlace.Anywhere)
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (userId == GAMESTATE.user_id)
        {
            PopupManager.Instance.Show_Profile(OwnCard.Read(), null, true);
            return;
        }
        if (IsClosed(place, UpdateProfileBehaviour.config))
        {
            ToastManager.instance.Show(Say("closed_cards"));
            return;
        }
        UIWaiting.Instance.Show();
        GameRequests.mProfileBehaviour.RequestData(userId, static reply =>
        {
            if (reply is { status: ReplyStatus.Ok, user: { } found })
                UIWaiting.Instance.Hide(() => PopupManager.Instance.Show_Profile(GameRequests.ConvertToUser(found), null, false, reply.rankGlobal, reply.rankCountry));
            else
                UIWaiting.Instance.Hide(static () => ToastManager.instance.Show(Say("profile_unknown")));
        });
    }
}

public partial class GameRequests
{
    public static ProfileBehaviour mProfileBehaviour => Sender<ProfileBehaviour>();
}

public partial class PopupManager
{
    /// <summary>The card of a player. Without a picture he has the one that he chose.</summary>
    public void Show_Profile(User user, Sprite? avatar, bool isUser, string rankGlobal = "--", string rankCountry = "--") =>
        UIPlayerCard.Instance.Show(user, avatar ?? Avatars.Picture(isUser ? Avatars.Own : user.offlineAvatar), isUser, rankGlobal, rankCountry);
}

/// <summary>Rows of lists that stand for players.</summary>
static class PlayerRow
{
    /// <summary>From now on a press on the row shows that player's card. Without an id it does nothing.</summary>
    public static void LeadsTo(this Component row, string userId, MeetingPlace place = MeetingPlace.Anywhere) => row.LeadsTo(userId == "" ? null : () => ProfileBehaviour.Visit(userId, place));

    public static void LeadsTo(this Component row, Action? open)
    {
        Button button = row.GameObject.GetOrAdd<Button>();
        // Switched off, not forbidden: there is nothing to be grey about.
        (button.Enabled, button.PressedScale) = (open != null, 0.98f);
        button.OnClick.Set(open ?? (static () => { }));
        if (row.Get<Image>() is { } back)
            back.TakesTaps = open != null;
    }
}
