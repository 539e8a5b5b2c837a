using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Operations;

namespace Fernhollow.Game.Tests.Content;

/// <summary>Finds the texts that can reach a call in a project's code, following them back through parameters and members.</summary>
internal sealed class SourceScan
{
    /// <summary>Stands for a part of a text that is known only while the game runs.</summary>
    public const string Unknown = "*";

    private readonly List<IOperation> _operations;
    private readonly ILookup<string, IOperation> _givenTo;

    /// <param name="project">The project's folder below src.</param>
    /// <param name="moreCode">Further files' contents, compiled as part of it.</param>
    public SourceScan(string project, params string[] moreCode)
    {
        var folder = Path.Combine(TestHost.RepositoryFolder, "src", project);
        var code = Directory.EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories)
            .Where(path => !path.StartsWith(Path.Combine(folder, "obj") + Path.DirectorySeparatorChar, StringComparison.Ordinal)
                || path.EndsWith(".GlobalUsings.g.cs", StringComparison.Ordinal))
            .Select(File.ReadAllText);
        var libraries = $"{AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")}".Split(Path.PathSeparator)
            .Where(path => Path.GetFileNameWithoutExtension(path) != project)
            .Select(path => MetadataReference.CreateFromFile(path));
        var compilation = CSharpCompilation.Create(
            project, code.Concat(moreCode).Select(text => CSharpSyntaxTree.ParseText(text)), libraries);

        _operations = [.. compilation.SyntaxTrees.AsParallel().SelectMany(tree => OperationsOf(compilation.GetSemanticModel(tree)))];
        _givenTo = _operations.SelectMany(Gifts).ToLookup(gift => NameOf(gift.Taker), gift => gift.Value);
    }

    /// <summary>Every text that stands in the code as it is.</summary>
    public IEnumerable<string> Literals =>
        _operations.OfType<ILiteralOperation>().Select(literal => literal.ConstantValue.Value).OfType<string>();

    /// <summary>The members of an enumeration that the code names, or one method of it.</summary>
    public IEnumerable<string> Members<T>(string? within = null)
        where T : struct, Enum =>
        from member in _operations.OfType<IFieldReferenceOperation>()
        where member.Field.ContainingType.Name == typeof(T).Name && (within is null || CallerOf(member) == within)
        select member.Field.Name;

    /// <summary>What a method is called with, such as "SpriteService.GetSprite": the chosen arguments, joined by slashes.</summary>
    /// <remarks>The receiver of an extension method counts as its first argument, and a constructor is named "new".</remarks>
    public IEnumerable<string> Arguments(string method, params int[] positions) => Arguments(method, positions, exceptIn: []);

    /// <summary>The same, without the calls in methods that only pass on what they are given.</summary>
    public IEnumerable<string> Arguments(string method, int[] positions, string[] exceptIn) =>
        from operation in _operations
        let call = CallOf(operation)
        where call.Name == method && positions.Max() < call.Arguments.Length
        where !exceptIn.Contains(CallerOf(operation))
        from text in Join(positions.Select(position => Values(call.Arguments[position], [])), "/")
        select text;

    private static string CallerOf(IOperation operation) =>
        operation.SemanticModel?.GetEnclosingSymbol(operation.Syntax.SpanStart) is { } caller
            ? $"{caller.ContainingType?.Name}.{caller.Name}"
            : "";

    private static IEnumerable<IOperation> OperationsOf(SemanticModel file) => file.SyntaxTree.GetRoot().DescendantNodes()
        .Select(node => file.GetOperation(node))
        .Where(operation => operation is { Parent: null })
        .SelectMany(root => root.DescendantsAndSelf());

    private static (string? Name, IOperation[] Arguments) CallOf(IOperation operation)
    {
        static IOperation[] InOrder(IEnumerable<IArgumentOperation> arguments) =>
            [.. arguments.OrderBy(argument => argument.Parameter?.Ordinal).Select(argument => argument.Value)];

        return operation switch
        {
            IInvocationOperation { TargetMethod.ContainingType: { IsExtension: true } block, Instance: { } receiver } call =>
                ($"{block.ContainingType.Name}.{call.TargetMethod.Name}", [receiver, .. InOrder(call.Arguments)]),
            IInvocationOperation call => ($"{call.TargetMethod.ContainingType.Name}.{call.TargetMethod.Name}", InOrder(call.Arguments)),
            IObjectCreationOperation creation => ($"{creation.Type?.Name}.new", InOrder(creation.Arguments)),
            _ => (null, []),
        };
    }

    /// <summary>The values that an operation hands to a parameter, member or variable.</summary>
    private static IEnumerable<(ISymbol Taker, IOperation Value)> Gifts(IOperation operation) => operation switch
    {
        IArgumentOperation { Parameter: { } parameter } argument => [(parameter, argument.Value)],
        ISimpleAssignmentOperation assignment when SymbolOf(assignment.Target) is { } target => [(target, assignment.Value)],
        IVariableDeclaratorOperation { Initializer: { } start } variable => [(variable.Symbol, start.Value)],
        IFieldInitializerOperation start => [(start.InitializedFields[0], start.Value)],
        IPropertyInitializerOperation { Value.ConstantValue.Value: not "" } start => [(start.InitializedProperties[0], start.Value)],
        IReturnOperation { ReturnedValue: { } value } when value.SemanticModel?.GetEnclosingSymbol(value.Syntax.SpanStart)
            is IMethodSymbol method => [(method.AssociatedSymbol ?? method, value)],
        _ => [],
    };

    private static ISymbol? SymbolOf(IOperation operation) => operation switch
    {
        IParameterReferenceOperation reference => reference.Parameter,
        ILocalReferenceOperation reference => reference.Local,
        IMemberReferenceOperation reference => reference.Member,
        IInvocationOperation call => call.TargetMethod,
        _ => null,
    };

    // By the place of its declaration, which a record's parameter shares with its property.
    private static string NameOf(ISymbol symbol) => symbol.OriginalDefinition.Locations is [{ SourceTree: { } file } place, ..]
        ? $"{file.GetHashCode()}:{place.SourceSpan.Start}"
        : Unknown;

    private static IEnumerable<string> Join(IEnumerable<IEnumerable<string>> parts, string separator = "") =>
        parts.Aggregate((starts, ends) => [.. starts.SelectMany(start => ends.Select(end => start + separator + end)).Distinct()]);

    private List<string> Values(IOperation operation, string[] followed)
    {
        List<string> Of(params IEnumerable<IOperation> sources) => [.. sources.SelectMany(source => Values(source, followed)).Distinct()];

        return operation switch
        {
            IFieldReferenceOperation { Field: { ContainingType.TypeKind: TypeKind.Enum } member } => [member.Name],
            { ConstantValue: { HasValue: true, Value: var constant } } => constant is null ? [] : [$"{constant}"],
            IConversionOperation conversion => Of(conversion.Operand),
            IConditionalOperation { WhenFalse: { } otherwise } choice => Of(choice.WhenTrue, otherwise),
            ICoalesceOperation choice => Of(choice.Value, choice.WhenNull),
            ISwitchExpressionOperation choice => Of(choice.Arms.Select(arm => arm.Value)),
            ICollectionExpressionOperation list => Of(list.Elements),
            IArrayElementReferenceOperation element => Of(element.ArrayReference),
            IBinaryOperation { Type.SpecialType: SpecialType.System_String } sum => [.. Join([Of(sum.LeftOperand), Of(sum.RightOperand)])],
            IInterpolatedStringOperation text => [.. Join(text.Parts.Select(part => Of(part)))],
            IInterpolatedStringTextOperation part => Of(part.Text),

            // Numbers and kinds are left open: which of them belong in a name is a matter of the data.
            IInterpolationOperation { FormatString: null, Expression: var hole } when hole.Type is { SpecialType: SpecialType.System_String } =>
                Of(hole),
            _ when SymbolOf(operation) is { } symbol && NameOf(symbol) is not Unknown and var name && _givenTo.Contains(name) =>
                followed.Contains(name) ? [] : [.. _givenTo[name].SelectMany(value => Values(value, [.. followed, name])).Distinct()],
            _ => [Unknown],
        };
    }
}
