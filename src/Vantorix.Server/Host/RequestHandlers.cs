using System.Reflection;

namespace Vantorix.Server;

/// <summary>Finds the method that answers a request, by endpoint and type of request.</summary>
public sealed class RequestHandlers
{
    /// <summary>
    /// Parses a request. This can take long, so it is done outside of a turn and keeps nobody waiting.
    /// </summary>
    public delegate ParsedRequest Parser(ReadOnlyMemory<byte> message);

    /// <summary>A request that only has to be answered. Calling it in a turn returns the serialised reply.</summary>
    public delegate byte[] ParsedRequest(Sender sender);

    readonly Dictionary<(string Path, int RequestType), Parser> parsers = [];

    public static IEnumerable<Type> GroupTypes =>
        typeof(RequestGroup)
            .Assembly.GetTypes()
            .Where(static t => t is { IsAbstract: false } && t.IsSubclassOf(typeof(RequestGroup)));

    public RequestHandlers(IServiceProvider services)
    {
        const BindingFlags OwnMethods = BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly;
        foreach (Type group in GroupTypes)
        {
            object target = services.GetRequiredService(group);
            foreach (MethodInfo method in group.GetMethods(OwnMethods))
            {
                Type[] parameters = Array.ConvertAll(method.GetParameters(), static p => p.ParameterType);
                if (parameters.Length == 2 && parameters[0] == typeof(Sender))
                    Add(services, target, method, requestType: parameters[1]);
            }
        }
    }

    public Parser? Find(string path, int requestType) => parsers.GetValueOrDefault((path, requestType));

    void Add(IServiceProvider services, object target, MethodInfo method, Type requestType)
    {
        (string, int) key = Activator.CreateInstance(requestType) switch
        {
            BaseRequest request => (ServerEndpoints.Game, (int)request.Type),
            ClanBaseRequest request => (ServerEndpoints.Clan, (int)request.Type),
            ReportBaseRequest request => (ServerEndpoints.Reports, (int)request.Type),
            _ => throw new InvalidOperationException($"{method} handles {requestType.Name}, which is not a request"),
        };
        DealExecutor deals = services.GetRequiredService<DealExecutor>();
        MethodInfo createParser = typeof(RequestHandlers)
            .GetMethod(nameof(CreateParser), BindingFlags.NonPublic | BindingFlags.Static)!
            .MakeGenericMethod(requestType, method.ReturnType);
        Parser parser = (Parser)createParser.Invoke(null, [target, method, deals])!;
        if (!parsers.TryAdd(key, parser))
            throw new InvalidOperationException($"{requestType.Name} has more than one handler");
    }

    /// <summary>
    /// Creates the parser for requests that this method answers. Called by reflection, because the types of request and
    /// reply are only known at run time.
    /// </summary>
    static Parser CreateParser<TRequest, TReply>(object target, MethodInfo method, DealExecutor deals)
        where TRequest : class
        where TReply : class, IReply
    {
        Func<Sender, TRequest, TReply> answer = method.CreateDelegate<Func<Sender, TRequest, TReply>>(target);
        return message =>
        {
            TRequest request = MessageFormat.Unpack<TRequest>(message);
            return sender => ExecuteOnce(sender, request, () => MessageFormat.Pack(Answer(sender, request)), deals);
        };

        TReply Answer(Sender sender, TRequest request)
        {
            TReply reply = answer(sender, request);
            reply.SenderId ??= sender.PlayerId;
            return reply;
        }
    }

    /// <summary>
    /// Executes a request. A clan request may cost the player something, so it is not executed again if it is repeated.
    /// </summary>
    static byte[] ExecuteOnce(Sender sender, object request, Func<byte[]> execute, DealExecutor deals) =>
        request is ClanBaseRequest clanRequest ? deals.ExecuteOnce(sender, clanRequest, execute) : execute();
}
