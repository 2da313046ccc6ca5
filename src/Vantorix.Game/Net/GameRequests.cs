namespace Vantorix.Game;

/// <summary>
/// Sends requests to the game server. Each feature has its requests in a class next to its code, such as
/// <see cref="TournamentRequests"/>.
/// </summary>
public sealed class GameRequests : PersistentSingleton<GameRequests>
{
    /// <summary>Sends a request. Calls back once, with null if the server could not be reached.</summary>
    /// <param name="timeout">Seconds for each try.</param>
    /// <param name="completeInBackground">See <see cref="SendOptions.CompleteInBackground"/>.</param>
    public static void Send<TReply>(
        BaseRequest request,
        Action<TReply?> onAnswered,
        int timeout = 5,
        int tries = 1,
        Action? completeInBackground = null
    )
        where TReply : BaseResponse =>
        Country.RunWhenKnown(
            Instance,
            () =>
                RequestExchange.Send<TReply>(
                    Instance,
                    ServerEndpoints.Game,
                    request,
                    reply =>
                    {
                        onAnswered(reply);
                        ShowMessage(reply?.PlayerMessage);
                    },
                    new(timeout) { Tries = tries, CompleteInBackground = completeInBackground }
                )
        );

    /// <summary>Shows the player a message from the server, without the brackets that may surround it.</summary>
    static void ShowMessage(string? message)
    {
        if (string.IsNullOrEmpty(message))
            return;
        bool hasBrackets = message[0] == '[';
        ConfirmPopup.Instance.Show(hasBrackets ? message[1..^1] : message);
    }
}
