/*
 * Sends points and the row limit as the request's size, with two tries, and passes a possibly null
 * response to the callback.
 */
namespace Vantorix.Game;

public sealed class ReadTopEndlessBehaviour : RequestBehaviour<ReadTopEndlessRequest, ReadTopEndlessResponse>
{
    const int Rows = 100;

    public void Read(int points, Action<ReadTopEndlessResponse?> done) =>
        SendRequest(new() { points = points, size = Rows }, done, tries: 2);
}

public partial class GameRequests
{
    public static ReadTopEndlessBehaviour ReadTopEndless => Sender<ReadTopEndlessBehaviour>();
}
