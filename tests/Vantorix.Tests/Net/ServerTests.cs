namespace Vantorix.Tests;

public class ServerTests : IDisposable
{
    readonly TestServer server = new();

    public ServerTests()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
    }

    public void Dispose() => server.Dispose();

    [Fact]
    public void The_game_is_answered_and_goes_by_the_clock_of_the_server()
    {
        server.Clock.Move(TimeSpan.FromDays(3));
        server.Connect();

        QuesselRequestBehaviour.Instance.Ping();
        TestServer.RunUntil(static () => Ping.gotPing);

        Assert.Equal(DateTime.UtcNow.AddDays(3), TimeFromToGoogle.Instance.UtcNow, TimeSpan.FromMinutes(1));
    }
}
