using System.Reflection;

namespace Vantorix.Game;

/// <summary>
/// Where the player taps on somebody. The server's operator can disable player cards in some of these places.
/// </summary>
public enum PlayerCardPlace
{
    Elsewhere,
    Match,
    OwnClan,
    OtherClan,
}

/// <summary>
/// Loads the public profiles of players, and shows them in a <see cref="PlayerCardPopup"/>, the card on the screen. In
/// messages to and from the server, a profile has the type <see cref="PlayerCard"/>. The rest of the game uses
/// <see cref="PlayerProfile"/>.
/// </summary>
public static class PlayerCardLoader
{
    /// <summary>Requests a player's profile and places on the leaderboards.</summary>
    public static void Request(string playerId, Action<ReadPlayerCardResponse?> done) =>
        GameRequests.Send(new ReadPlayerCardRequest { PlayerId = playerId, OwnId = PlayerSession.PlayerId }, done);

    /// <summary>Opens a player's card. All screens use this for taps on players.</summary>
    public static void OpenCard(string playerId, PlayerCardPlace place = PlayerCardPlace.Elsewhere)
    {
        SoundManager.PlayClick();
        if (playerId == PlayerSession.PlayerId)
        {
            PopupManager.Instance.ShowPlayerCard(OwnProfile.Create(), avatar: null, isOwnCard: true);
            return;
        }
        if (AreCardsDisabled(place, OperatorRules.Current))
        {
            ToastManager.Instance.Show(Localize("closed_cards"));
            return;
        }
        WaitingPopup.Instance.Show();
        Request(playerId, static reply => WaitingPopup.Instance.Finish(() => ShowCardOrError(reply)));
    }

    static void ShowCardOrError(ReadPlayerCardResponse? reply)
    {
        if (reply is { Status: ReplyStatus.Ok, Card: { } received })
            PopupManager.Instance.ShowPlayerCard(
                CopyFields(received, new PlayerProfile()),
                avatar: null,
                isOwnCard: false,
                reply.WorldPlace,
                reply.CountryPlace
            );
        else
            ToastManager.Instance.Show(Localize("profile_unknown"));
    }

    static bool AreCardsDisabled(PlayerCardPlace place, PlayerRules settings) =>
        settings.AreAllCardsClosed
        || place switch
        {
            PlayerCardPlace.Match => settings.AreMatchCardsClosed,
            PlayerCardPlace.OwnClan => settings.AreOwnClanCardsClosed,
            PlayerCardPlace.OtherClan => settings.AreOtherClanCardsClosed,
            _ => false,
        };

    /// <summary>Converts a profile to the type that is sent to the server.</summary>
    public static PlayerCard CreateMessage(PlayerProfile profile)
    {
        PlayerCard message = CopyFields(profile, new PlayerCard());
        // Only the server sets this score.
        message.LeaderboardScore = 0;
        return message;
    }

    /// <summary>Makes a shallow copy: both profiles share their arrays.</summary>
    static T CopyFields<T>(PlayerProfile from, T to)
        where T : PlayerProfile
    {
        foreach (FieldInfo field in typeof(PlayerProfile).GetFields(BindingFlags.Public | BindingFlags.Instance))
            field.SetValue(to, field.GetValue(from));
        return to;
    }
}
