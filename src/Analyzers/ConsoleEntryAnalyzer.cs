using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Analyzers;

/// <summary>Refuses console entries that would be made too late: after the configs that set them have run.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class ConsoleEntryAnalyzer : DiagnosticAnalyzer
{
    static readonly DiagnosticDescriptor rule = new(
        "BRK002", "Console entry that nobody knows at the start",
        "'{0}' is a console entry: mark {1} with [InitialisedAtStart], or the console doesn't know it from the start", "Correctness", DiagnosticSeverity.Error, true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterCompilationStartAction(start =>
        {
            if (start.Compilation.GetTypeByMetadataName("Halcyra.Core.ConCommandBase") is not { } entry) return;
            if (start.Compilation.GetTypeByMetadataName("Runtime.InitialisedAtStartAttribute") is not { } mark) return;
            start.RegisterSymbolAction(symbol => Check(symbol, entry, mark), SymbolKind.Field);
        });
    }

    static void Check(SymbolAnalysisContext context, INamedTypeSymbol entry, INamedTypeSymbol mark)
    {
        var field = (IFieldSymbol)context.Symbol;
        if (!field.IsStatic || !IsEntry(field.Type, entry)) return;
        if (field.ContainingType.GetAttributes().Any(attribute => SymbolEqualityComparer.Default.Equals(attribute.AttributeClass, mark))) return;
        context.ReportDiagnostic(Diagnostic.Create(rule, field.Locations[0], field.Name, field.ContainingType.Name));
    }

    static bool IsEntry(ITypeSymbol? type, INamedTypeSymbol entry)
    {
        for (; type is not null; type = type.BaseType)
            if (SymbolEqualityComparer.Default.Equals(type, entry)) return true;
        return false;
    }
}
